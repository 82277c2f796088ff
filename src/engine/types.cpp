// The engine's classes: what stands here can be made by name and stand in a layout.

#include "engine/base/asset.h"
#include "engine/content/bundle.h"
#include "engine/content/scenes.h"
#include "engine/content/web_request.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/canvas.h"
#include "engine/drawing/graphic.h"
#include "engine/drawing/material.h"
#include "engine/drawing/texture.h"
#include "engine/motion/animation.h"
#include "engine/motion/particles.h"
#include "engine/scene/template.h"
#include "engine/sound/audio.h"
#include "engine/text/text.h"
#include "engine/widgets/collider.h"
#include "engine/widgets/layout_group.h"
#include "engine/widgets/pointer.h"
#include "engine/widgets/widgets.h"

namespace Engine {

DEFINE_TYPE(AnimationSet)
DEFINE_TYPE(Animator)
DEFINE_TYPE(TrackEntry)
DEFINE_TYPE(Skeleton)

DEFINE_TYPE(TextAsset)

DEFINE_TYPE(AudioClip)
DEFINE_TYPE(AudioListener)
DEFINE_TYPE(AudioSource)

DEFINE_TYPE(AssetRequest)
DEFINE_TYPE(Bundle)
DEFINE_TYPE(BundleRequest)
DEFINE_TYPE(Manifest)

DEFINE_TYPE(Camera)

DEFINE_TYPE(Canvas)
DEFINE_TYPE(CanvasScaler)
DEFINE_TYPE(CanvasGroup)
DEFINE_TYPE(SortingGroup)
DEFINE_TYPE(AppearsWhole)
DEFINE_TYPE(RectMask)
DEFINE_TYPE(Mask)

DEFINE_TYPE(Collider)
DEFINE_TYPE(BoxCollider)
DEFINE_TYPE(PolygonCollider)

DEFINE_TYPE(Drawable)
DEFINE_TYPE(Graphic)
DEFINE_TYPE(Image)
DEFINE_TYPE(RawImage)
DEFINE_TYPE(SpriteRenderer)

DEFINE_TYPE(LayoutElement)
DEFINE_TYPE(LayoutPart)
DEFINE_TYPE(LayoutGroup)
DEFINE_TYPE(HorizontalGroup)
DEFINE_TYPE(VerticalGroup)
DEFINE_TYPE(GridGroup)
DEFINE_TYPE(ContentFitter)
DEFINE_TYPE(AspectFitter)

DEFINE_TYPE(Material)

DEFINE_TYPE(ParticleSystem)

DEFINE_TYPE(Raycaster)
DEFINE_TYPE(EventSystem)
DEFINE_TYPE(EventTrigger)

DEFINE_TYPE(SceneRequest)

DEFINE_TYPE(Template)

DEFINE_TYPE(Font)
DEFINE_TYPE(MeshEffect)
DEFINE_TYPE(Shadow)
DEFINE_TYPE(Outline)
DEFINE_TYPE(Text)

DEFINE_TYPE(Texture)
DEFINE_TYPE(RenderTarget)
DEFINE_TYPE(Sprite)
DEFINE_TYPE(SpriteAtlas)

DEFINE_TYPE(WebRequest)

DEFINE_TYPE(Selectable)
DEFINE_TYPE(Button)
DEFINE_TYPE(Toggle)
DEFINE_TYPE(Slider)
DEFINE_TYPE(ScrollView)
DEFINE_TYPE(InputField)
DEFINE_TYPE(Dropdown)

} // namespace Engine
