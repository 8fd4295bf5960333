#include "engine/core/Assets.h"
#include "engine/motion/AnimationController.h"
#include "engine/render/Material.h"
#include "engine/scene/Prefab.h"
#include "game/frame/GameConfiguration.h"
#include "inspect/ContentCheck.h"

namespace inspect {

void CheckAssets(const Sheets&) {
    Assets& assets = Assets::Get();
    for (const std::string_view folder : {"templates", "builtin"}) {
        for (const std::string& file : assets.List(folder, ".prefab")) assets.Load<Prefab>(file);
        for (const std::string& file : assets.List(folder, ".anim")) assets.Load<AnimationController>(file);
    }
    for (const std::string& file : assets.List("materials", ".material"))
        assets.Load<Material>(Path(file).stem().string());
    GameConfiguration::Load();
}

} // namespace inspect
