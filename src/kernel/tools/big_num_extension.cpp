#include "kernel/tools/big_num_extension.h"

#include "engine/system/log.h"
#include "kernel/text/string_tools.h"
#include "kernel/tools/clog.h"

#include <cmath>
#include <fmt/format.h>
#include <limits>

namespace GameFrame {

namespace {

using Amount = BigNumExtension::Amount;

std::map<int, std::string>& Symbols() {
    static auto& symbols = *new std::map<int, std::string>;
    return symbols;
}

Amount PowerOfTen(unsigned long exponent) {
    Amount power;
    mpz_ui_pow_ui(power.get_mpz_t(), 10, exponent);
    return power;
}

// A number by its decimal text: digits / 10^places.
struct Decimal {
    Amount digits;
    unsigned long places = 0;

    explicit Decimal(std::string text) {
        if (const size_t point = text.find('.'); point != std::string::npos) {
            places = text.size() - point - 1;
            text.erase(point, 1);
        }
        digits = Amount(text, 10);
    }
    Decimal(Amount digits, unsigned long places) : digits(std::move(digits)), places(places) {}
    double Value() const { return std::strtod(fmt::format("{}e-{}", digits.get_str(), places).c_str(), nullptr); }
};

// Few digits, never an exponent.
template <class F> Decimal ToDecimal(F value) {
    if (std::isinf(value)) value = std::numeric_limits<F>::max();
    const std::string text = NumberText(value);
    return Decimal(text.find('E') == std::string::npos ? text : fmt::format("{:.2f}", value));
}

template <class F> Amount Times(const Amount& amount, F factor) {
    const Decimal decimal = ToDecimal(factor);
    return amount * decimal.digits / PowerOfTen(decimal.places);
}

// As text with 15 digits, with an exponent or not.
Decimal Exact(double value) {
    std::string text = fmt::format("{:.14e}", value);
    const size_t e = text.find('e');
    const int exponent = std::stoi(text.substr(e + 1)) - 14;
    text.erase(e);
    std::erase(text, '.');
    const Amount digits(text, 10);
    return exponent < 0 ? Decimal(digits, -exponent) : Decimal(digits * PowerOfTen(exponent), 0);
}

} // namespace

void BigNumExtension::SetBigNumSymbol(std::map<int, std::string> symbols) { Symbols() = std::move(symbols); }

std::string BigNumExtension::BigToString(const Amount& amount) {
    if (Symbols().empty()) {
        CLog::Warning("大数据表未配置");
        return "";
    }
    if (amount == 0) return "0";
    const size_t group = size_t(Symbols().begin()->first);
    const std::string text = amount.get_str();
    std::string figure, suffix;
    if (text.size() > group + 2) {
        const std::string whole = Amount(amount / 100).get_str();
        const size_t groups = (whole.size() - 1) / group;
        suffix = std::next(Symbols().begin(), std::min(groups, Symbols().size()) - 1)->second;
        const size_t point = whole.size() - groups * group;
        figure = (whole.substr(0, point) + "." + whole.substr(point)).substr(0, 4);
    } else {
        const std::string padded = fmt::format("{:0>3}", text);
        figure = (padded.substr(0, padded.size() - 2) + "." + padded.substr(padded.size() - 2)).substr(0, 4);
    }
    const size_t point = figure.find('.');
    if (point != std::string::npos) {
        const bool isWhole = figure.find_first_not_of('0', point + 1) == std::string::npos;
        if (point + 1 == figure.size() || (text.size() <= 5 && isWhole)) figure.erase(point);
    }
    return figure + suffix;
}

Amount BigNumExtension::GetPowByString(const std::string& text, bool scale) {
    Amount amount;
    if (!StringTools::IsNumber(text) || amount.set_str(text, 10) != 0) return 0; // set_str reads "1 2" as 12
    return scale ? Amount(amount * 100) : amount;
}

Amount BigNumExtension::GetPowByString(const std::string& text, bool cut, bool scale) {
    return GetPowByString(cut ? text.substr(0, text.find('.')) : text, scale);
}

int BigNumExtension::GetDigit(const Amount& amount) { return int(Amount(amount / 100).get_str().size()) - 1; }

Amount BigNumExtension::MulityWithFloat(const Amount& amount, float factor) { return Times(amount, factor); }
Amount BigNumExtension::MulityWithFloat(const Amount& amount, double factor) { return Times(amount, factor); }

Amount BigNumExtension::MulityWithTest(const Amount& amount, float factor) {
    const Amount product = amount * Amount(double(factor * 1e7f)) / 10000000;
    return product == 0 ? Amount(1) : product;
}

float BigNumExtension::Division(const Amount& a, const Amount& b) {
    if (a == 0 || b == 0) return 0;
    const Amount ratio = b * 100 / a;
    return ratio == 0 ? float(mpq_class(a, b).get_d()) : 100 / float(ratio.get_d());
}

Amount BigNumExtension::Division(const Amount& amount, float divisor) {
    const Amount hundredths(double(divisor * 100));
    if (hundredths == 0) throw std::invalid_argument("division by less than a hundredth");
    return amount * 100 / hundredths;
}

Amount BigNumExtension::Pow(const Amount& amount, float exponent) {
    const std::string whole = Amount(amount / 100).get_str();
    const std::string leading = (whole + "00").substr(0, 3);
    const float mantissa = float(std::pow(std::stod(leading) / 100, exponent));
    const float digits = float(whole.size() - 1) * exponent;
    if (digits < 0) throw std::invalid_argument("amounts have no negative powers");
    const float rest = float(std::pow(10.0, digits - std::trunc(digits)));
    return MulityWithFloat(PowerOfTen(static_cast<unsigned long>(digits)), mantissa * rest) * 100;
}

Amount BigNumExtension::OfflineGain(int start, int end, const Amount& perUnit, const std::vector<OfflineAdd>& adds) {
    Amount extra = 0;
    for (auto& add : adds) {
        if (add.endTime <= start || add.starTime >= end) continue;
        if (add.starTime >= add.endTime) {
            Engine::Log::Warning("离线增量收益结束时间不能小于开始时间");
            continue;
        }
        extra += perUnit * (std::min(end, add.endTime) - std::max(start, add.starTime)) * add.multiple;
    }
    return perUnit * (end - start) + extra / 10000;
}

double BigNumExtension::MultiplyFloat(double a, double b) {
    const Decimal x = Exact(a), y = Exact(b);
    return Decimal(x.digits * y.digits, x.places + y.places).Value();
}

double BigNumExtension::ReductDouble(double a, double b) {
    const Decimal x = Exact(a), y = Exact(b);
    const unsigned long places = std::max(x.places, y.places);
    return Decimal(x.digits * PowerOfTen(places - x.places) - y.digits * PowerOfTen(places - y.places), places).Value();
}

} // namespace GameFrame
