namespace Tollaven;

/// <summary>The gift for every morning. Its money is enough for the cheapest box, so that nobody gets stuck without money.</summary>
public sealed class NewDayEnergyUI : GiftWindow
{
    const string ClaimedDayKey = "NewDayReward.ClaimedDay";
    public const int energy = 5, money = 15, chips = 100;

    readonly GiftCard energyCard, moneyCard, chipCard;
    int rewardDay;

    public NewDayEnergyUI() : base("day_reward", "DAILY REWARD", new(900, 512), coverage: 0.6f, "NewDay_Reward_x2")
    {
        Context = ["day_reward"];
        Title!.Height = 124;
        energyCard = AddGift("Energy");
        moneyCard = AddGift("Cash");
        chipCard = AddGift("Chips");
        energyCard.Amount = $"+{energy}";
        moneyCard.Amount = StationCurrencyFormatter.Signed(money);
        chipCard.Amount = $"+{chips}";
    }

    static bool IsClaimed(int day) => Game.Store.Get(ClaimedDayKey, 0) >= day;
    public static void MarkClaimed(int day) => Game.Store.Set(ClaimedDayKey, day);

    /// <summary>Offers the gift of a day. Returns false if the player already has it.</summary>
    public bool OpenUI(int day)
    {
        rewardDay = day;
        if (IsClaimed(day))
            return false;
        Title!.SubTitle = $"DAY {day}";
        SoundManager.PlayEffect(Sounds.gift);
        Open();
        PopIn(energyCard, moneyCard, chipCard);
        return true;
    }

    protected override void Grant(int times)
    {
        if (IsClaimed(rewardDay))
            return;
        var source = times == 2 ? "day_reward_ad" : "day_reward";
        The.Energy.IncreaseCurrencyAndSave(energy * times, source, energyCard.Picture);
        The.Cash.IncreaseCurrencyAndSave(money * times, source, moneyCard.Picture);
        The.Chips.IncreaseCurrencyAndSave(chips * times, source, chipCard.Picture);
        MarkClaimed(rewardDay);
        Deeds.Tell(new DayGiftTaken(rewardDay, chips * times));
    }
}
