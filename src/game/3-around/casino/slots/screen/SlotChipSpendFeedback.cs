using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows where the player's chips go: five chips fly from the wallet to the bet, or back if the bet is lowered.</summary>
public sealed class SlotChipSpendFeedback : Element
{
    const int Count = 5;
    const float FlightDuration = 0.72f, Stagger = 0.065f, Length = 1.35f;

    static readonly Colour warm = new(1, 0.65f, 0.3f), spent = new(1, 0.63f, 0.38f);

    readonly WalletPlaque plaque;
    readonly Element betIcon;
    readonly PictureView halo;
    readonly PictureView[] chips = new PictureView[Count], trails = new PictureView[Count];
    readonly Label debit;

    public SlotChipSpendFeedback(WalletPlaque plaque, Element betIcon) : base("Chips spent presentation")
    {
        this.plaque = plaque;
        this.betIcon = betIcon;
        Active = false;
        halo = plaque.Add(CozySlotArt.Glow(warm));
        halo.Anchor = new(-0.15f, -0.12f, 1.1f, 1.12f);
        halo.Order = 0;
        for (var i = 0; i < Count; i++)
            trails[i] = Centred(CozySlotArt.Glow(warm), new(65, 15));
        for (var i = 0; i < Count; i++)
            chips[i] = Centred(new PictureView(plaque.Icon.Picture), new(43));
        var style = SlotHudTypography.Figures(36, new(1, 0.96f, 0.8f), new(1, 0.53f, 0.32f)) with { Outline = 0.1f };
        debit = Centred(new Label("", style, "Chips deducted"), new(190, 55));
    }

    T Centred<T>(T element, Vector2 size) where T : Element
    {
        (element.Size, element.Pivot) = (size, new(0.5f));
        return Add(element);
    }

    /// <summary>Shows that a bet was taken from the player's chips.</summary>
    public void Play(float confirmedDebit)
    {
        Begin($"-{StationCurrencyFormatter.Amount(confirmedDebit)}", isAdjustment: false, returning: false);
        plaque.Pop(0.94f, 0.09, 0.27, Ease.BackOut);
        plaque.Icon.Pop(0.72f, 0.09, 0.27, Ease.BackOut);
        plaque.Amount.Tween("tint", 0.39, share =>
            plaque.Amount.Tint = Colour.White.Mix(spent, MathF.Min(share / 0.23f, (1 - share) / 0.77f))).Ease(Ease.Linear);
    }

    public void PlayBetAdjustment(float difference)
    {
        var returning = difference < 0;
        Begin($"{(returning ? '-' : '+')}{StationCurrencyFormatter.Amount(MathF.Abs(difference))} BET", isAdjustment: true, returning);
        (returning ? betIcon : plaque.Icon).Pop(0.78f, 0.09, 0.27, Ease.BackOut);
    }

    public void Clear() => (Active, halo.Opacity) = (false, 0);

    void Begin(string text, bool isAdjustment, bool returning)
    {
        Clear();
        (debit.Text, Active) = (text, true);
        Run(returning ? Fly(betIcon, plaque.Icon, isAdjustment) : Fly(plaque.Icon, betIcon, isAdjustment));
    }

    Vector2 PlaceOf(Element icon) => ((Element)Parent!).FromWindow(icon.OnScreen.Centre);

    IEnumerator<Wait> Fly(Element source, Element destination, bool isAdjustment)
    {
        var origin = PlaceOf(source);
        var goal = PlaceOf(destination);
        var landed = 0;
        for (var age = 0f; age < Length; age += Clock.Delta)
        {
            var drift = MathF.Min(age, 1);
            var words = isAdjustment ? PlaceOf(betIcon) - new Vector2(0, 42 + 12 * drift) : origin + new Vector2(-90, 12 + 34 * drift);
            debit.Position = new(words, 0);
            debit.Opacity = 1 - Geometry.Smooth(Math.Clamp((age - 0.65f) * 2, 0, 1));
            debit.Zoom = 1 + 0.16f * MathF.Sin(MathF.PI * MathF.Min(age / 0.3f, 1));
            // The wallet glows when the chips leave it, or when they return.
            var glowAge = source == betIcon ? age - FlightDuration : age;
            halo.Opacity = glowAge < 0 ? 0 : MathF.Max(0, 0.42f - glowAge);

            for (var i = 0; i < Count; i++)
            {
                var flown = (age - Stagger * i) / FlightDuration;
                PlaceChip(i, origin + new Vector2(-3 * i, 10 - 5 * i), goal, flown);
                if (flown < 1 || i < landed)
                    continue;
                landed++;
                destination.Pop(landed == Count ? 1.3f : 1.16f, 0.05, 0.19, Ease.BackOut);
                if (landed == Count)
                    Sounds.chipsLand.Play(pitch: 0.8f);
            }
            yield return Wait.Frame;
        }
        Clear();
    }

    void PlaceChip(int index, Vector2 from, Vector2 to, float flown)
    {
        var (chip, trail) = (chips[index], trails[index]);
        chip.Active = trail.Active = flown is >= 0 and < 1;
        var (way, arc) = (to - from, MathF.Sin(MathF.PI * flown));
        var place = from + way * Geometry.Smooth(flown) - new Vector2(0, arc * (65 + 9 * index));
        (chip.Position, chip.Zoom, chip.Angle) = (new(place, 0), 1 - 0.3f * flown, -230 * flown - 35 * index);
        (trail.Position, trail.Opacity) = (new(place - 18 * Vector2.Normalize(way), 0), 0.4f * arc);
        trail.Angle = MathF.Atan2(way.Y, way.X) / Geometry.Degrees;
    }
}
