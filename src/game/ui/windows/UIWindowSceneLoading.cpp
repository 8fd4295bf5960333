/*
 * Covers the screen during a load, with a tip and its picture. Each opening restarts the tweens in
 * mLater and draws a tip at random. The static functions look for the shown cover first, so
 * callers need hold no pointer to it. CloseLoading only stores the callback, which runs at the
 * very end of InActive.
 */
#include "game/ui/windows/UIWindowSceneLoading.h"

#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/render/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Tweener.h"
#include "game/packages/ResourcesManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIWindowSceneLoading) {
    FIELD(mLater);
    FIELD(mTip);
    FIELD(mTipTexture);
    FIELD(mTipText);
}

void UIWindowSceneLoading::Show() {
    UIManager::Instance()->OpenModalWindow<UIWindowSceneLoading>();
}

UIWindowSceneLoading* UIWindowSceneLoading::Shown() {
    return UIManager::Instance()->FindUIWindow<UIWindowSceneLoading>(Inactive::Skip);
}

void UIWindowSceneLoading::StayDark() {
    const UIWindowSceneLoading* cover = Shown();
    if (!cover) return;
    for (const Link<Tweener>& later : cover->mLater) later->PlayReverse();
}

void UIWindowSceneLoading::End(Callback destoryAction) {
    if (UIWindowSceneLoading* cover = Shown()) cover->CloseLoading(std::move(destoryAction));
    else if (destoryAction) destoryAction();
}

void UIWindowSceneLoading::SetInfo(const IUIInfoData& data) {
    UIBaseWindow::SetInfo(data);
    // The window is used again, so a callback left over must not run at the end of this load.
    mDestoryAction = {};
    for (const Link<Tweener>& later : mLater) later->Restart();
    const RowRef<ContentsConfiguration>& contents = GameTableManager::Instance()->ContentsConf();
    // A missing row or a maximum below 1 still gives one tip.
    const int tips = contents ? std::max(contents->loadingTipMax, 1) : 1;
    ShowTip(Chance::Get().Looks().Range(1, tips + 1));
}

void UIWindowSceneLoading::ShowTip(int number) {
    if (!mTip || !mTipTexture || !mTipText) return;
    // Tip 3 takes the picture Loading_03 and the text two ids after FirstLoadingTip.
    const std::string picture = fmt::format("images/loading/Loading_{:02}", number);
    mTipTexture->SetTexture(ResourcesManager::LoadBundle<Texture>(picture));
    mTipText->SetText(TextTables::GetText(static_cast<int>(TextId::FirstLoadingTip) + number - 1));
    mTip->SetActive(mTipTexture->GetTexture() != nullptr);
}

void UIWindowSceneLoading::CloseLoading(Callback destoryAction) {
    mDestoryAction = std::move(destoryAction);
    Close();
}

void UIWindowSceneLoading::InActive() {
    // Emptied before it runs, since the callback may open the cover again and store another.
    const Callback destoryAction = std::exchange(mDestoryAction, {});
    if (mTipTexture) mTipTexture->SetTexture(nullptr); // The window stays for the next stage, its picture needn't.
    UIBaseWindow::InActive();
    if (destoryAction) destoryAction();
}

} // namespace game
