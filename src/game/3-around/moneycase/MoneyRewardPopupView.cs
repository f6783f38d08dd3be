/*
 * Shows the reward and leaves the payment to the callback that Show receives. Show stores the
 * callback and opens the window, Opened starts the banknotes and the entrance, and the button ends
 * in Collected, which closes the window and then runs the callback. While the button is waiting,
 * Show and Close do nothing, so the amount and the callback can't change under a running claim.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The window of the money case. It shows how much the player gets for watching an advert.</summary>
public sealed class MoneyRewardPopupView : StationWindow
{
    const int FloatingBillCount = 6;

    static readonly Vector2 Paper = new(720, 750);

    readonly Label rewardText;
    readonly AdvertButton freeButton;
    readonly FloatingBill[] floatingBills;
    Action? take;
    double shownAt;

    public MoneyRewardPopupView() : base("physical_reward", "CASH REWARD", Paper, coverage: 0.92f)
    {
        Title!.Width = 540;
        var well = Content.Add(new Sunburst("#FFE07A", "#FFB02E", 28) { Grow = 1 });
        well.Add(new IconView("MoneyCase") { Margin = 22 });
        var sum = StationUITheme.Text(TextRole.Title, size: 68) with { Colour = StationUITheme.Gain };
        rewardText = Content.Add(new Element { Height = 92 }.On(Style.Well)).Add(new Label("", sum));
        var words = StationUITheme.Text(TextRole.Body) with { Wrap = true, Lines = 2 };
        // The text is passed a second time as the label's name, by which VipMoneyCaseWords finds
        // it even after the visible text has changed.
        Content.Add(new Label(VipMoneyCaseWords.LineWords, words, VipMoneyCaseWords.LineWords) { Height = 66 });
        freeButton = Content.Add(new AdvertButton(VipMoneyCaseWords.ButtonWords, StationVip.MoneyCaseKey, Collected)
        {
            Height = 104,
            Style = Style.Buy,
            Key = "claim",
            IsPopup = true,
        });
        var caption = StationUITheme.Text(TextRole.Caption) with { Colour = StationUITheme.FadedInk };
        Content.Add(new Label(VipMoneyCaseWords.FootWords, caption, VipMoneyCaseWords.FootWords) { Height = 32 });
        floatingBills = [.. Enumerable.Range(0, FloatingBillCount).Select(_ => Frame.Add(new FloatingBill(Paper)))];
        VipMoneyCaseWords.Attach(this);
        Add(new EachFrame(Bob));
    }

    /// <param name="take">Called when the player has watched the advert, or at once with a VIP pass.</param>
    public void Show(int amount, Action take)
    {
        if (freeButton.IsWaiting)
            return;
        this.take = take;
        rewardText.Text = StationCurrencyFormatter.Signed(amount);
        // Assumes that the player will dismiss the window. Collected overwrites this before it
        // closes.
        freeButton.hiddenReason = "user_closed";
        Open();
    }

    // The button can't be pressed right away, because its key is the same as the one that opened the window.
    protected override void Opened()
    {
        shownAt = Clock.Now;
        // The delays run from -0.18 to 1.22 seconds in steps of 0.28. The first banknote is thus
        // already 0.18 seconds into its flight when the window opens.
        for (var i = 0; i < floatingBills.Length; i++)
            floatingBills[i].Restart(0.28f * i - 0.18f);
        Frame.Opacity = 0;
        Frame.Hit = Hit.BranchThrough;
        Frame.Disabled = true;
        Frame.Tween("opening", 0.36, t =>
        {
            Frame.Zoom = Geometry.Lerp(0.78f, 1, Ease.BackOut.At(t));
            Frame.Opacity = MathF.Min(3 * t, 1);
            Frame.Disabled = t == 0;
        }).Ease(Ease.Linear).Then(() => Frame.Hit = Hit.Through);
    }

    /// <summary>
    /// Measured from the opening, so the sine starts at 0 and the frame doesn't jump. It moves by
    /// at most 0.25% of the height.
    /// </summary>
    void Bob() => Frame.Position = new(0, -0.0025f * Bounds.Height * MathF.Sin(1.8f * (float)(Clock.Now - shownAt)), 0);

    void Collected()
    {
        freeButton.hiddenReason = "reward_collected";
        Close();
        take?.Invoke();
    }

    public override void Close()
    {
        if (!freeButton.IsWaiting)
            base.Close();
    }
}
