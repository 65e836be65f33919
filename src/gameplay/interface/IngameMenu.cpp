#include "gameplay/interface/IngameMenu.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CameraShake.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/BoosterTutorial.h"
#include "gameplay/interface/BossIntroIngame.h"
#include "gameplay/interface/FloatingTexts.h"
#include "gameplay/interface/IngameCoinBar.h"
#include "gameplay/interface/IngameMenu_BoosterButtonObj.h"
#include "gameplay/interface/PausePopup.h"
#include "gameplay/interface/ReadyGoItem.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/interface/TargetViewer.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelInput.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "menus/widgets/TimeBoardIngame.h"
#include "player/PuzzleState.h"
#include "player/TestPlay.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingManager.h"
#include "startup/GameManager.h"

FIELDS_OF(IngameMenu, levelText, scoreText, shotText, skipText, PreComplete, touchToSkip, progressBar, dangerFrame, shotGroup,
          infinite, stars, topPanel, targetGroup, readyGoItem, last5ShotObject, lastShotText, scoreTextContainer, coinTemplate,
          scoreTextObj, fillBoomPS1, bossIntroIngame, showTargetBoss, warningObject, boosterItemList, curtain, pauseButton)
METHODS_OF(IngameMenu, OnPause, OnClickTouchToSkip)

void IngameMenu::Awake() {
  if (!instance) shown = instance = this;
  coins = Pools::Create("Coins", object);
  coinTemplate->SetActive(false);
  scoreTextObj->SetActive(false);
  fillBoomPS1->SetActive(false);
  BossIntroIngame::OnHideBossIntro = readyGoItem->actionAfterHide = Do(this, [this] { RollAfterIntro(); });
}

void IngameMenu::CloseCurtain() {
  if (!I || !I->ActiveInTree() || std::exchange(I->isCurtainClosed, true)) return;
  I->curtain->Play("Close", true);
}

Task<> IngameMenu::CRCloseCurtain() {
  CloseCurtain();
  co_await Until([] { return !I || !I->ActiveInTree() || !I->isCurtainClosed || !I->curtain->IsPlaying(); });
}

// Nobody is asked anything on a black screen.
void IngameMenu::OnMenuPushed(BaseUIMenu* menu) {
  if (menu->UILayer == eUILayer::Popup && std::exchange(isCurtainClosed, false)) curtain->Play("Open", true);
}

void IngameMenu::RollAfterIntro() {
  warningObject->SetActive(false);
  StartRoutine(StartMoveBallAfterShowStart(0));
}

void IngameMenu::OnDestroy() {
  if (instance.Get() == this) shown = instance = nullptr;
}

void IngameMenu::OnEnable() {
  Listen(GameManager::OnStartShowUIWin, &IngameMenu::HideSkipText);  // the level's coins are booked
  Listen(LevelEvents::OnPreWin, &IngameMenu::OnPreWin);
  Listen(LevelEvents::OnRemainShootChanged, &IngameMenu::ShowShots);
  Listen(ScreenTime::OnShopShow, &IngameMenu::OnShopShow);
  Listen(CanvasManager::EventOnMenuPushed, &IngameMenu::OnMenuPushed);
  screenTime.Begin(*this, GameTracking::INGAMEMENU_NAME);
}
void IngameMenu::OnDisable() {
  if (TrackingManager::IsInstanceValid()) screenTime.End(*this);
  ResetActiveTime();
  light = nullptr;
}
void IngameMenu::OnShopShow(bool isShopShow) {
  screenTime.Begin(*this, isShopShow ? GameTracking::SHOP_NAME : GameTracking::INGAMEMENU_NAME);
}

// Pushed right before a level is loaded, so everything is read a frame later.
void IngameMenu::Init(const MenuParams&) {
  shownScore = -1;
  countedScore = 0;
  isCurtainClosed = false;
  isPauseOwed = !Engine::Focused();
  if (RollixController::IsInstanceValid()) Session()->scoreTextQueue.clear();
  coins->DespawnAll();
  PreComplete->SetActive(false);
  touchToSkip->SetActive(false);
  bossIntroIngame->Hide();
  warningObject->SetActive(false);
  readyGoItem->ForceHideItem();
  last5ShotObject->SetActive(false);
  dangerFrame->color.a = 0;
  Tweens::Kill(pauseButton.Get());
  pauseButton->SetLocalScale(1.0f);
  Tweens::Kill(progressBar.Get());
  progressBar->fillAmount = 0;
  StartRoutine(CRIntro());
}

Routine IngameMenu::CRIntro() {
  co_await Until([] { return RollixController::IsInstanceValid() && Session()->isLevelLoaded() && Session()->levelConfig; });
  topPanel->SetActive(Session()->levelMode != LevelMode::Pvp);
  co_await NextFrame();
  levelText->SetTerm("LevelNumber", {{"LevelView", std::to_string(PuzzleState::LevelView(Session()->LevelIndex))}});
  PlaceStars();
  ShowShots();
  co_await Until([this] { return !GameManager::I->inRunIngameLoading && curtain->Get<Curtain>()->IsWide(); });
  // Who tries again at once knows what it is about, and wants to shoot.
  bool tells = !Session()->isRetry && !Session()->IsPvp();
  if (tells && Session()->targetType == TargetType::Boss && Session()->isWaitBoss) {
    constexpr float READING = 1.5f;
    ShowBossIntro();
    co_await Seconds(READING);
    Session()->Advance(eLevelPhase::Light);  // its name leaves, and has left as the boss lands
  } else if (tells && GameRemoteConfig::I->ShowTargetIngame()) {
    readyGoItem->RunAnimationShow(targetGroup->GetTargetGroupTranform());
    Session()->Advance(eLevelPhase::Light);  // it shows the way meanwhile
  } else {
    co_await StartMoveBallAfterShowStart(0);
  }
}

// The chain waits for its end.
void IngameMenu::ShowBossIntro() {
  warningObject->SetActive(true);
  showTargetBoss->SetData(Session()->levelConfig->levelTargetInfos[0]);
  bossIntroIngame->ShowBossInTroWhenStartLevel();
}

Routine IngameMenu::StartMoveBallAfterShowStart(float delay) {
  if (delay > 0) {
    co_await Seconds(delay);
  }
  Session()->Advance(eLevelPhase::Light);
  co_await Until([] { return !Session()->isWaitBoss && !Session()->IsPlayingOpeningSequence(); });
  Session()->Advance(eLevelPhase::Push);
  GameManager::OnStartPlayLevel();
}

void IngameMenu::HandleSafeChoice() {
  if (BoosterTutorial::open) BoosterTutorial::open->OnBack();
  else OnPause();
}

// Also while the chain rolls in.
void IngameMenu::OnPause() {
  const RollixController* session = Session();
  if (session->isLevelLoaded() && !session->IsStopped() && !session->IsEnd() && !session->isTutorialRunning())
    BaseMenu::Show(PausePopup::identifier);
}

// Who comes back after a call finds the chains where he left them.
void IngameMenu::OnApplicationPause(bool paused) {
  if (!paused && RollixController::IsInstanceValid()) OnPause();
}

void IngameMenu::OnApplicationFocus(bool focused) {
  isPauseOwed = !focused;
  if (RollixController::IsInstanceValid()) PauseForOtherWindow();
}

// Asks in each frame until the pause stands: a search for an opponent, a level that is still loading or a popup that closes may be in the
// way. Designers watch their levels beside an editor, and recorded games play to their end.
void IngameMenu::PauseForOtherWindow() {
  if (!isPauseOwed || LevelReplay::Now() || TestPlay::On()) return;
  OnPause();
  const BaseUIMenu* pause = CanvasManager::IsSpecificUIShown(PausePopup::identifier);
  isPauseOwed = !pause || pause->IsClosing();
}

Routine IngameMenu::CRUnloadIngameScene() {
  Tweens::KillAll();
  GamePoolManager::UI()->DespawnAll();
  if (instance) instance->coins->DespawnAll();
  Session()->ClearLevel();
  co_return;
}

Routine IngameMenu::CRLoadMenuScene(bool isScroll, bool hasStarAnim) {
  co_await CRUnloadIngameScene();
  CanvasManager::Pop(identifier);
  MainMenu::Return(isScroll, hasStarAnim);
}

// ---- The bar

// Nothing moves before the next touch: a mallet or dynamite has no place yet, or a lesson asks for something. A match goes on.
static bool WaitsForPlayer() { return (LevelBoosters::IsAiming() && !Session()->IsPvp()) || Session()->isTutorialRunning(); }

void IngameMenu::Update() {
  bool isLoaded = RollixController::IsInstanceValid() && Session()->isLevelLoaded();
  // The player may look on for a while without touching anything.
  light = isLoaded && !LevelStatus::IsCovered() && !WaitsForPlayer() ? KeepScreenLight() : nullptr;
  if (!isLoaded) return;
  PauseForOtherWindow();
  ShowDanger();
  // One a frame: they don't cover one another.
  if (std::vector<ScoreTextInfo>& waiting = Session()->scoreTextQueue; !waiting.empty()) {
    ShowTextScore(waiting.front());
    waiting.erase(waiting.begin());
  }
  int score = Session()->Score;
  if (score == shownScore) return;
  // What the closing show brings is counted up to its end; who skips it sees the sum before the screen is dark.
  const float seconds = Session()->IsWin() && !Session()->IsShowSkipped() ? 0.9f : 0.35f;
  shownScore = score;
  Tweens::Kill(scoreText.Get());
  Tweens::Value(scoreText.Get(), countedScore, score, seconds, [this](int shown) {
    countedScore = shown;
    scoreText->SetText(Text::Format("{0:N0}", shown));
  });
  const std::vector<int>& steps = Session()->StarScore;
  if (steps.empty() || Session()->IsPvp()) return;  // a match has no stars
  float full = float(std::max(1, steps.back()));
  Tweens::Kill(progressBar.Get());
  Tweens::Field<&Image::fillAmount>(progressBar.Get(), Clamp01(float(score) / full), seconds);
  constexpr eSoundInfoType SOUNDS[] = {eSoundInfoType::play_star1, eSoundInfoType::play_star2, eSoundInfoType::play_star3};
  size_t newest = 0;
  for (size_t i = 0; i < stars.size() && i < steps.size(); i++) {
    bool earned = score >= steps[i];
    bool shown = stars[i]->object->ActiveSelf();
    if (earned == shown) continue;
    stars[i]->SetActive(earned);
    if (!earned) continue;
    stars[i]->object->SetLocalScale(2.2f);
    Tweens::Scale(stars[i]->object, 1, 0.3f).SetEase(eEase::OutBack);
    newest = i + 1;
  }
  if (newest > 0) SoundController::I->PlaySound(SOUNDS[std::min(newest, std::size(SOUNDS)) - 1]);
}

// Each star stands where the bar will be when it is earned.
void IngameMenu::PlaceStars() {
  const std::vector<int>& steps = Session()->StarScore;
  for (size_t i = 0; i < stars.size() && i < steps.size(); i++) {
    Object* slot = stars[i]->object->Parent();
    float part = Clamp01(float(steps[i]) / float(std::max(1, steps.back())));
    float width = slot->Parent()->Size().x, half = slot->Size().x / 2;
    slot->SetAnchoredPosition({Clamp(part * width, half, width - half / 2), slot->AnchoredPosition().y});
    stars[i]->SetActive(false);
  }
}

void IngameMenu::ShowShots() {
  const LevelConfig& level = *Session()->levelConfig;
  bool limited = level.stepLimit && level.stepCount != 0 && Session()->isLimitShoot;
  shotGroup->SetActive(level.levelTargetInfos.empty() || level.levelTargetInfos[0].type != TargetType::Living);
  infinite->SetActive(!limited);
  shotText->SetActive(limited);
  if (!limited || Session()->RemainShoot > 5) return;
  Tweens::Kill(shotText->object);
  shotText->object->SetLocalScale(1.5f);
  Tweens::Scale(shotText->object, 1, 0.3f).SetEase(eEase::OutBack);
  if (Session()->RemainShoot != 5 || !Session()->IsPlaying()) return;
  lastShotCoroutine.Stop();
  lastShotCoroutine = StartRoutine(ShowLast5Shot());
}

Routine IngameMenu::ShowLast5Shot() {
  constexpr float FADE = 0.2f, STAYS = 2;
  lastShotText->SetTerm("LastShots", {{"Count", std::to_string(Session()->RemainShoot)}});
  last5ShotObject->SetActive(true);
  last5ShotObject->alpha = 0;
  Tweens::Kill(last5ShotObject.Get());
  Tweens::Fade(last5ShotObject, 1, FADE);
  float left = FADE + STAYS;
  int shots = Session()->RemainShoot;
  co_await Until([=]() mutable { return (left -= CoreGameTime::deltaTime()) <= 0 || Session()->RemainShoot != shots; });
  Tweens::Fade(last5ShotObject, 0, FADE);
}

void IngameMenu::HideLastShots() {
  lastShotCoroutine.Stop();
  last5ShotObject->SetActive(false);
}

void IngameMenu::OnPreWin() {
  HideLastShots();
  Tweens::Scale(pauseButton, 0, 0.25f).SetEase(eEase::InBack);  // nothing is left to pause
}

// The edges of the screen glow while a chain is near its hole.
void IngameMenu::ShowDanger() {
  float danger = Session()->Danger();
  constexpr float SLOW = 6, FAST = 14;  // it beats faster towards the hole
  pulse = std::fmod(pulse + Lerp(SLOW, FAST, Clamp01(danger)) * CoreGameTime::deltaTime(), 2 * PI);
  float wanted = danger < 0 ? 0 : (0.6f + 0.4f * danger) * (0.75f + 0.25f * std::sin(pulse));
  dangerFrame->color.a = Lerp(dangerFrame->color.a, wanted, Clamp01(CoreGameTime::deltaTime() * 5));
}

// ---- Texts and flights over the level

// In a match both play on one screen: the nearer one has made it.
static BaseGun* GunOf(Vec3 position) {
  BaseGun *own = Session()->CurrentGun(), *other = Session()->IsPvp() ? Session()->OpponentGun.Get() : nullptr;
  auto way = [&](const BaseGun* gun) { return Vec2(gun->object->Position() - position).Length(); };
  return own && other && way(other) < way(own) ? other : own;
}

// Towards the gun there is more room than on the chain.
static Vec3 AsideOfChain(Vec3 position) {
  BaseGun* gun = GunOf(position);
  Vec2 way = gun ? Vec2(gun->object->Position()) - Vec2(position) : Vec2();
  return way.Length() < 1e-5f ? position : position + Vec3(way.Normalized());
}

// Words leave in sight the gun, what it shoots next, the coins that are counted, and how few shots are left.
void IngameMenu::PlaceWord(Object* word, Vec2 size, float rise) {
  constexpr float REACH = 0.6f;
  std::vector<Rect> things;
  if (const BaseGun* gun = GunOf(word->Position())) {
    Vec2 middle = gun->object->Position();
    things.push_back({middle.x - REACH, middle.y - REACH, 2 * REACH, 2 * REACH});
  }
  if (IngameCoinBar::I && IngameCoinBar::I->IsOut()) things.push_back(IngameCoinBar::I->object->WorldBounds());
  if (last5ShotObject->ActiveInTree() && last5ShotObject->alpha > 0) things.push_back(last5ShotObject->object->WorldBounds());
  for (Rect& thing : things) {
    Vec2 least = scoreTextContainer->ToLocal(thing.Min()), most = scoreTextContainer->ToLocal(thing.Max());
    thing = {least.x, least.y, most.x - least.x, most.y - least.y};
  }
  words.Put(word, size, rise, std::move(things));
}

// They leave by themselves.
Object* IngameMenu::FloatText(const Ref<Object>& text, Vec3 position, Vec2 size) {
  constexpr float RISE = 30;
  Object* shown = GamePoolManager::FxPool()->Spawn(text.Get(), scoreTextContainer);
  shown->SetPosition(position);
  PlaceWord(shown, size, RISE);
  return shown;
}

void IngameMenu::ShowTextScore(const ScoreTextInfo& info) {
  constexpr float SECONDS = 0.7f, FADE = 0.35f, RISE = 50, BETWEEN = 24;
  bool isToken = info.Type == ScoreTextType::powerup;
  if (isToken && shownToken && shownToken->object->ActiveInTree() && shownToken->text == info.Text) return;  // two at a blow
  const float SEEN = isToken ? 0.8f : 0.35f, SIZE = isToken ? 1.4f : 1.0f;
  auto* text = coins->Spawn(scoreTextObj, scoreTextContainer);
  text->SetActive(true);
  text->SetText(info.Text);
  text->color = info.isBot ? RollixGlobalConfig::I->botColor : isToken ? Color::Hex(0xffe04a) : Color();
  text->object->SetPosition(Vec3(info.Position));
  if (isToken) shownToken = text;
  else text->object->SetAnchoredPosition(text->object->AnchoredPosition() + Vec2(0, RISE));
  PlaceWord(text->object, text->PreferredExtent() * SIZE + Vec2(BETWEEN, 0), RISE);
  text->object->SetLocalScale(0.5f);
  Tweens::Scale(text->object, SIZE, 0.15f).SetEase(eEase::OutBack);
  Tweens::MoveAnchoredY(text->object, text->object->AnchoredPosition().y + RISE, SECONDS).SetEase(eEase::OutQuad);
  Tweens::Fade(text, 0, FADE).SetDelay(SEEN).OnComplete(Do(this, [this, shown = Ref<Object>(text->object)] {
    if (shown) coins->Despawn(shown);
  }));
}

void IngameMenu::FlyCharge(Vec3 from) {
  constexpr float FLIGHT = 0.6f;
  if (!LevelBoosters::I->isBombUnlocked || LevelBoosters::I->BombActivationCounter() <= 0) return;
  Object* charge = coins->Spawn(fillBoomPS1.Get(), object);
  charge->SetActive(true);
  charge->SetPosition(from);
  Vec3 to = BoosterPosition(BoosterType::ColorBomb);
  Tweens::Path(charge, {(from + to) * 0.5f + Vec3(from.x < 0 ? 0.9f : -0.9f, 0, 0), to}, FLIGHT)
      .SetEase(eEase::InQuad)
      .OnComplete(Do(this, [this, charge = Ref<Object>(charge)] {
    if (charge) coins->Despawn(charge);
  }));
}

static void Cheer(BaseGun* gun) {
  if (!gun || gun->isShock) return;
  if (auto* animator = gun->Get<Animator>(); animator && animator->HasState("Cheer")) animator->Play("Cheer");
}

void IngameMenu::ShowComboText(Vec3 position, int combo) {
  if (GunOf(position) == Session()->CurrentGun()) FlyCharge(position);
  if (shownCombo) GamePoolManager::FxPool()->Despawn(shownCombo);
  // From small and friendly to hot.
  constexpr int SHAKES_FROM = 5;
  float scale = std::min(1.25f, 0.85f + 0.08f * float(combo - 2));
  shownCombo = FloatText(RollixGlobalConfig::I->rollixFx.ComboTxt, AsideOfChain(position), Vec2(300, 140) * scale);
  shownCombo->SetLocalScale(scale);
  auto* text = shownCombo->Get<ComboText>();
  text->LoadConfig(ComboFxConfig::I->GetConfigByCombo(std::max(combo - 2, 0)));
  text->SetMultiplierText(combo);
  if (combo >= SHAKES_FROM) CameraShake::I->TriggerShake();
  Cheer(GunOf(position));
}

// The hardest shot of all. The text leaves the gun free for the next one.
void IngameMenu::ShowGapClearText(Vec3 position) {
  FloatText(RollixGlobalConfig::I->rollixFx.GapClearTxt, position, {480, 70});
  CoreGameSoundExt::PlaySound("GetSpecialBall");
  Cheer(GunOf(position));
}
void IngameMenu::ShowAceClearText(Vec3 position) {
  FloatText(RollixGlobalConfig::I->rollixFx.AceClearTxt, AsideOfChain(position), {340, 100});
}

void IngameMenu::ShowPreComplete() {
  constexpr int SKIP_FROM = 10;  // newcomers see the whole show
  constexpr float STILL_AIMS = 0.6f;  // whose next shot comes too late doesn't skip it by that
  if (Session()->LevelIndex >= SKIP_FROM)
    Tweens::DelayedCall(STILL_AIMS, Do(this, [this] { ShowSkipText(); }), false).SetTarget(Session()->object);
  CoreGameSoundExt::PlaySound("WinJingle");
  PreComplete->SetActive(true);
  ShrinkPreComplete(1.8f);
}

void IngameMenu::ShrinkPreComplete(float delay) {
  Tweens::Scale(PreComplete, 0, 0.2f).SetDelay(delay).SetEase(eEase::InQuad).OnComplete(Do(this, [this] {
    PreComplete->SetActive(false);
  }));
}

void IngameMenu::ShowSkipText() {
  touchToSkip->SetActive(true);
  touchToSkip->Get<Button>()->SetInteractable(true);
  skipText->SetAlpha(0);
  Tweens::Fade(skipText.Get(), 1, 0.5f).SetEase(eEase::OutExpo);
}

// Nothing is left to skip.
void IngameMenu::HideSkipText() {
  touchToSkip->Get<Button>()->SetInteractable(false);
  Tweens::Kill(skipText.Get());
  Tweens::Fade(skipText.Get(), 0, 0.2f).OnComplete(Do(this, [this] { touchToSkip->SetActive(false); }));
}

void IngameMenu::ShowTimeLeft(float seconds) { targetGroup->timeBoard->SetTimeLocal(seconds); }

void IngameMenu::OnClickTouchToSkip() {
  Session()->SkipStepEndGame();
  HideSkipText();
  Tweens::Kill(PreComplete.Get());
  ShrinkPreComplete(0);
}

Object* IngameMenu::SpawnCoinFly() {
  Object* coin = coins->Spawn(coinTemplate.Get(), object);
  coin->SetActive(true);
  return coin;
}
// A miner's coins are what the level asks for.
Object* IngameMenu::CoinCounter() const {
  return Session()->IsLevelBonus || !IngameCoinBar::I ? targetGroup->GetTargetGroupTranform() : IngameCoinBar::I->coinIcon.Get();
}
Vec3 IngameMenu::CoinPosition() const {
  Object* counter = CoinCounter();
  return IngameCoinBar::I && counter == IngameCoinBar::I->coinIcon.Get() ? IngameCoinBar::I->CoinPosition() : counter->Position();
}
void IngameMenu::DespawnCoinFly(Object* coin) {
  coins->Despawn(coin);
  Object* counter = CoinCounter();
  Tweens::Kill(counter);
  counter->SetLocalScale(1.35f);
  Tweens::Scale(counter, 1, 0.25f).SetEase(eEase::OutBack);
}

IngameMenu_BoosterButtonObj* IngameMenu::BoosterItem(BoosterType type) const {
  auto item = std::ranges::find(boosterItemList, type, [](const auto& each) { return each->type; });
  return item == boosterItemList.end() ? nullptr : item->Get();
}
Vec3 IngameMenu::BoosterPosition(BoosterType type) const {
  auto* item = BoosterItem(type);
  return item ? item->object->Position() : LevelView::BoosterPosition(type);
}

void IngameMenu::PlayAnimSpawnBombBooster(const Object* gun, float angle, bool isBot, Action<> onComplete) {
  constexpr float SWELL = 1 / 6.0f, FLIGHT = 1 / 6.0f;
  const RollixFx& effects = RollixGlobalConfig::I->rollixFx;
  Vec3 from = BoosterPosition(BoosterType::ColorBomb);
  if (isBot) from.y = 3 - from.y;
  else if (effects.BombBoosterCreateFx) GamePoolManager::SpawnFx(effects.BombBoosterCreateFx, from);
  if (!effects.FillBombFx) return onComplete();
  Object* bomb = GamePoolManager::SpawnFx(effects.FillBombFx, from);
  float full = bomb->LocalScale().x;
  Tweens::Scale(bomb, full * 1.35f, SWELL).SetEase(eEase::OutBack);
  Tweens::Scale(bomb, full * 0.85f, FLIGHT).SetDelay(SWELL);
  Tweens::Rotate(bomb, angle, FLIGHT).SetDelay(SWELL);
  auto fly = [bomb, from, gun = Ref<const Object>(gun)](float part) {
    if (!gun) return;
    Vec2 way = gun->Position() - from, aside = Vec2(-way.y, way.x) * (way.x < 0 ? -1.0f : 1.0f);
    bomb->SetPosition(from + Vec3(way * part + aside * (part * (1 - part))));
  };
  Tweens::Value(bomb, 0, 1, FLIGHT, fly).SetDelay(SWELL).SetEase(eEase::InOutSine).OnComplete(Do(this, [bomb, onComplete] {
    GamePoolManager::FxPool()->Despawn(bomb);
    onComplete();
  }));
}
