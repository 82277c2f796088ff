#pragma once
// Amounts that outgrow 64 bits, as whole hundredths: their short texts with a suffix for each group of digits, and
// arithmetic with fractions that doesn't lose digits.

#include <gmpxx.h>

#include <map>
#include <string>
#include <vector>

namespace GameFrame {

struct OfflineAdd {
    int starTime = 0, endTime = 0;
    int multiple = 0; // ten-thousandths: 10000 is one gain more
};

class BigNumExtension {
public:
    using Amount = mpz_class;

    // Exponents and suffixes, like 3: "K", 6: "M". The first exponent is the size of a group.
    static void SetBigNumSymbol(std::map<int, std::string> symbols);
    static std::string BigToString(const Amount& amount); // 1234 reads 12.3, 123456 reads 1.23K
    // 0 for what is no whole number; "cut" drops a fraction first, "scale" makes hundredths.
    static Amount GetPowByString(const std::string& text, bool scale);
    static Amount GetPowByString(const std::string& text, bool cut, bool scale);
    static int GetDigit(const Amount& amount); // digits of the whole part, less one

    static Amount MulityWithFloat(const Amount& amount, float factor);
    static Amount MulityWithFloat(const Amount& amount, double factor);
    static Amount MulityWithTest(const Amount& amount, float factor); // never 0
    static float Division(const Amount& a, const Amount& b);
    static Amount Division(const Amount& amount, float divisor); // which counts with two decimals
    static Amount Pow(const Amount& amount, float exponent);
    static Amount OfflineGain(int start, int end, const Amount& perUnit, const std::vector<OfflineAdd>& adds);

    // In decimal: 0.1 * 3 is 0.3.
    static double MultiplyFloat(double a, double b);
    static double ReductDouble(double a, double b);
};

} // namespace GameFrame
