#pragma once
#include <cstdint>
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/account/countdown.h"
#include "game/account/currency_data.h"
#include "game/basics/screens/lobby_screen.h"
#include "game/basics/widgets/cached_item_have.h"
#include "game/basics/widgets/selectable_list_item.h"
#include "game/lobby/reward_view.h"

class CanvasGroup;
class CurrencySmallInfo;
class LayoutElement;
class Text;
struct MailCreateInfo;
struct MyMailData;

/// A letter. A tap unfolds it.
class MailCanvasListItem final : public SelectableListItem {
public:
    static void Describe(Fields& fields);

    Ref<LayoutElement> layoutElement;  ///< its least height when folded, its preferred one when open
    Ref<Text> nameText;
    Ref<SceneObject> descRootTransform;
    Ref<CanvasGroup> descObjectCanvasGroup;
    Ref<Text> remainTimeText;
    Ref<Text> descText;          ///< of a letter with a reward
    Ref<Text> noAttachDescText;  ///< of one without
    Ref<SceneObject> rewardRootObject;
    Ref<RewardView> rewardView;
    Ref<SceneObject> alarmRootTransform;

    std::string id;
    int receiveDay = 0;  ///< of the month; the same letter may come on several days

    /// `validTime` counts for letters with a reward.
    void Initialize(const MailCreateInfo& createInfo, int receiveDay, std::int64_t validTime);
    void OnClickButton();
    void OnClickRewardButton();
    bool HasReward() const { return !_type.empty(); }
    /// A tool for a full Loft.
    bool LacksRoom() const;
    /// It glides from there, so many units above its place, to its place.
    void ComeFrom(float height);

    void OnCreated() override;
    void OnUpdate() override;

private:
    void ShowReward(const MailCreateInfo& createInfo);
    void Unfold(float height);
    void ClaimCurrency();
    void ClaimEquipBox();

    float _defaultLayoutPreferredHeightMin = 0;
    float _defaultLayoutPreferredHeightMax = 0;
    std::string _type;
    std::string _value;
    CurrencyReward _currency;
    Countdown _countdown;
};

/// The letters that the player can still read or take something from.
class MailCanvas final : public SceneInstance<MailCanvas, LobbyScreen> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> emptyMailObject;
    Ref<SceneObject> takeButtonObject;  ///< takes what the letters bring, up to the first box
    Ref<SceneObject> boxButtonObject;   ///< then leads a beginner to the box that he can pay now
    Ref<CurrencySmallInfo> currencySmallInfo;
    Ref<SceneObject> contentItemPrefab;
    Ref<SceneObject> contentRootRectTransform;

    /// Whoever follows a sign to what lies in his letters has it with that touch.
    static void TakeIfShown();

    void RefreshGrid();
    void ShowWhetherEmpty();
    void TakeFromShop();
    void OnClickListItem(const std::string& id, int receiveDay);
    void OnClickTakeButton();
    void OnClickBoxButton();
    /// The letters around it close the gap.
    void OnTaken(const std::string& id, int receiveDay, const CurrencyReward& reward);

    void OnEnabled() override;
    void OnUpdate() override;

private:
    void AddLetter(const MyMailData& mail, bool withReward);
    std::vector<MailCanvasListItem*> Letters() const;
    void TakeNext();
    void TellWhatCame() const;

    CachedItemHave<MailCanvasListItem> _container;
    bool _takesAll = false;
    bool _isPassing = false;  // he was led here for gifts, and goes back to where he was
    CurrencyReward _came;     // with the last touch
    float _rest = 0;          // until the page closes by itself
};
