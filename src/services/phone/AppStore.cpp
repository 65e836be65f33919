// AppStore.cpp: remembers purchases and subscriptions, and reports them to the game.
#include "services/phone/AppStore.h"

#include <random>

#include "engine/core/DateTime.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/data/Terms.h"
#include "engine/files/Files.h"
#include "framework/menus/CanvasManager.h"
#include "services/phone/StoreSheet.h"
#include "services/store/IAPWrapper.h"
#include "services/store/Payment.h"
#include "services/store/PriceText.h"

FIELDS_OF(AppStore::Receipt, product, transaction, order, confirmed, start, end, renews)
FIELDS_OF(AppStore::Memory, receipts, sold)

static std::string MemoryFile() { return Files::DataFolder() + AppStore::MEMORY_FILE; }

// What the player has paid for mustn't be lost. So a damaged file is kept for people to look at, and not overwritten.
static AppStore::Memory ReadMemory() {
  const std::string path = MemoryFile();
  const std::optional<std::string> text = Files::ReadOrEnd(path);
  if (!text) return {};
  AppStore::Memory memory;
  std::string problem = "it is empty";
  try {
    if (Json::Read(*text, memory)) return memory;
  } catch (const JsonError& error) {
    problem = error.what();
  }
  Log::Error("the store's memory is damaged: it is kept as \"" + Files::SetAside(path) + "\": " + problem);
  return {};
}

void AppStore::Open(std::vector<Product> sold) {
  products = std::move(sold);
  memory = ReadMemory();
  ReportAll(false, [](const Receipt& receipt) { return !receipt.confirmed; });
}

// Works on a copy, since the game may confirm a purchase at once.
void AppStore::ReportAll(bool restored, const std::function<bool(const Receipt&)>& isConcerned) const {
  const std::vector<Receipt> receipts = memory.receipts;
  for (const Receipt& receipt : receipts)
    if (isConcerned(receipt)) Report(receipt, restored);
}

void AppStore::Report(const Receipt& receipt, bool restored) {
  OnPaid({receipt.product, receipt.transaction, receipt.order, restored});
}

void AppStore::Save(std::function<void(bool)> done) {
  Files::WriteSoon(MemoryFile(), Json::Write(memory, {.indented = true}), std::move(done));
}

const AppStore::Product* AppStore::Find(const std::string& id) const {
  for (const Product& product : products)
    if (product.id == id) return &product;
  return nullptr;
}

// ---- Subscriptions

static constexpr int DAYS_IN_YEAR = 365, DAYS_IN_MONTH = 30, DAYS_IN_WEEK = 7;

// The length of one period, which the name of the subscription says.
static int DaysOf(const std::string& subscription) {
  if (Text::Contains(subscription, "year")) return DAYS_IN_YEAR;
  if (Text::Contains(subscription, "month")) return DAYS_IN_MONTH;
  return DAYS_IN_WEEK;
}

static const char* PriceTermOf(const std::string& subscription) {
  switch (DaysOf(subscription)) {
    case DAYS_IN_YEAR: return "UI_sub_per_year_desc";
    case DAYS_IN_MONTH: return "UI_sub_per_month_desc";
    default: return "UI_sub_per_week_desc";
  }
}

int64_t AppStore::EndOf(const Receipt& receipt) {
  const int64_t secondsSinceFirstEnd = DateTime::UnixNow() - receipt.end;
  const bool isInFirstPeriod = secondsSinceFirstEnd < 0;
  if (isInFirstPeriod || !receipt.renews) return receipt.end;
  const int64_t period = DaysOf(receipt.product) * DateTime::SECONDS_PER_DAY;
  const int64_t laterPeriods = secondsSinceFirstEnd / period + 1;
  return receipt.end + laterPeriods * period;
}

bool AppStore::IsSubscription(const std::string& id) const {
  const Product* product = Find(id);
  return product && product->type == eProductType::Subscription;
}

const AppStore::Receipt* AppStore::Subscription() const {
  for (size_t i = memory.receipts.size(); i-- > 0;)
    if (IsSubscription(memory.receipts[i].product) && IsValid(memory.receipts[i])) return &memory.receipts[i];
  return nullptr;
}

// ---- What is owned

bool AppStore::IsValid(const Receipt& receipt) const {
  const Product* product = Find(receipt.product);
  if (!product || product->type == eProductType::Consumable) return false;
  return product->type == eProductType::NonConsumable || EndOf(receipt) > DateTime::UnixNow();
}

bool AppStore::IsOwned(const std::string& id) const {
  for (const Receipt& receipt : memory.receipts)
    if (receipt.product == id && IsValid(receipt)) return true;
  return false;
}

void AppStore::Buy(const std::string& id, const std::string& order) {
  const Product* product = Find(id);
  if (!product) return OnFailed(order, "unknown product");
  if (IsOwned(id)) return OnFailed(order, IAPBaseWrapper::OWNED);
  std::string price = PriceText::Spoken(currency, product->price, Text::Format("{0:0.00} {1}", product->price, currency));
  if (product->type == eProductType::Subscription) price = Terms::Get(PriceTermOf(id), {{"ValuePrice", price}});
  CanvasManager::Push(StoreSheet::identifier, {id, order, product->name, price});
}

void AppStore::End(const std::string& id, const std::string& order, eEnd end) {
  if (end == eEnd::Cancelled) return OnFailed(order, "cancelled");
  const Product* product = Find(id);
  if (end == eEnd::Failed || !product) return OnFailed(order, "the payment was declined");
  Receipt receipt;
  receipt.product = id;
  receipt.order = order;
  // No two purchases in the world may have the same transaction. Computers that were copied from one image have the same
  // device id, and two players may buy in the same second. So a random number belongs to it.
  const unsigned chance = std::random_device()();
  // A new memory may follow a damaged one. Then the numbers have to go on, since older payments are known by them (see
  // ProfileFullInfo::paidBefore): nobody has bought something in each minute.
  if (memory.sold == 0) memory.sold = int(DateTime::UnixNow() / 60);
  receipt.transaction = Text::Format("{0}-{1}-{2}-{3}", DeviceInfo::Id().substr(0, 8), DateTime::UnixNow(), ++memory.sold, chance);
  if (product->type == eProductType::Subscription) {
    receipt.start = DateTime::UnixNow();
    receipt.end = receipt.start + DaysOf(id) * DateTime::SECONDS_PER_DAY;
    receipt.renews = end != eEnd::PaidOnce;
  }
  memory.receipts.push_back(receipt);
  Save([=, this](bool saved) {
    if (!saved) {
      std::erase_if(memory.receipts, [&](const Receipt& each) { return each.transaction == receipt.transaction; });
      OnFailed(order, "the store can't be reached");
    } else if (end == eEnd::Later) {
      OnPending(order);
    } else {
      Report(receipt, false);
    }
  });
}

void AppStore::Confirm(const std::string& transactionId) {
  for (Receipt& receipt : memory.receipts)
    if (receipt.transaction == transactionId) receipt.confirmed = true;
  ForgetUsedGoods();
  Save();
}

// Subscriptions that are over stay in the memory: perhaps only a clock that is ahead says so.
void AppStore::ForgetUsedGoods() {
  std::erase_if(memory.receipts, [this](const Receipt& receipt) {
    return receipt.confirmed && !IsValid(receipt) && !IsSubscription(receipt.product);
  });
}

void AppStore::Restore() {
  ReportAll(true, [this](const Receipt& receipt) { return IsValid(receipt); });
}
