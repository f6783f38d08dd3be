using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows a guest's round on a slot machine's screen: three reels that spin and stop, and the win. It is all for show.</summary>
public sealed class CasinoAmbientDisplay : Canvas
{
    const int Reels = 3, Shown = 4; // symbols of a reel that can be visible at once
    const float ReelWidth = 222, Step = 44, Drum = 250; // degrees from one symbol to the next, and the radius of the reel
    const int SymbolsASpin = 16;

    static readonly string[] titles = ["NICE WIN", "BIG WIN", "MEGA WIN"];
    static readonly Finish
        glass = new(6, new Coat(0, "#151A66")),
        reel = new(10, new Coat(0, "#2F5AD0", "#2540B0")),
        plate = new(40, new(0, "#FFF3A8", "#D9700A"), new(9, "#8A2F92", "#4E1566"));

    readonly Chance chance = Game.App.Random("casino screens");
    readonly PictureView[,] cells = new PictureView[Reels, Shown];
    readonly Picture[] pictures;
    readonly int[] from = new int[Reels], to = new int[Reels];
    readonly Element banner;
    readonly PictureView title;
    readonly Label sum;
    double start, duration, result, rewardDuration;

    public CasinoAmbientDisplay(SlotMachineConfig config) : base("Guest's round")
    {
        pictures = [.. config.SymbolsOf(SlotSymbolTier.Character).Select(symbol => CozySlotArt.Of(symbol, coinsAsCash: false))];
        UnitsPerMetre = 1000;
        Size = new(680, 520);
        Active = false;
        Verbatim = true;
        Position = new(0, 0, 0.035f);
        Rotation = Geometry.Turn(0, -6.6f); // the glass leans back
        Add(new Panel(glass));
        for (var i = 0; i < Reels; i++)
            Add(new Panel(reel)).Put(15 + ReelWidth * i, 10, ReelWidth - 16, 500);
        for (var i = 0; i < Reels * Shown; i++)
            cells[i / Shown, i % Shown] = Add(new PictureView()).Put(13 + ReelWidth * (i / Shown), 176, 210, 168);
        banner = Add(new Element("Win") { Active = false });
        title = banner.Add(new PictureView()).Put(10, 0, 660, 200);
        var gold = new TextStyle(StationUITheme.TitleFont, 110) { Colour = "#FFFAC4", Foot = "#FFD659" };
        sum = banner.Add(new Panel(plate)).Put(110, 356, 460, 150).Add(new Label("", gold));
        Add(new EachFrame(Show));
    }

    public bool IsSpinning => Active && Now < start + duration;

    double Now => App.Game.Now;

    /// <param name="wins">True if the reels stop with three equal symbols.</param>
    public void Begin(float duration, bool wins)
    {
        start = Now;
        this.duration = duration;
        rewardDuration = 0;
        Active = true;
        var symbol = chance.Whole(0, pictures.Length);
        for (var i = 0; i < Reels; i++)
        {
            from[i] = to[i] % pictures.Length;
            to[i] = SymbolsASpin + pictures.Length * (i + 1) + (wins || i < Reels - 1 ? symbol : symbol + chance.Whole(1, pictures.Length));
        }
    }

    public void Finish(int amount, int tier, float duration)
    {
        (result, rewardDuration) = (Now, amount >= 1 ? duration : 0);
        title.Picture = CozySlotArt.Title(titles[tier]);
        sum.Show($"{amount:N0}");
    }

    /// <summary>Ends the round. The machine shows its own picture again.</summary>
    public void Cancel() => Active = false;

    void Show()
    {
        var age = (float)(Now - result);
        banner.Active = age < rewardDuration;
        if (banner.Active)
            banner.Zoom = Geometry.Lerp(0.4f, 0.96f, Ease.BackOut.At(MathF.Min(age / 0.35f, 1)));
        for (var i = 0; i < Reels; i++)
        {
            // The reels stop one after the other, from left to right.
            var share = (float)Math.Min((Now - start) / (duration * (0.6 + 0.19 * i)), 1);
            var turned = Geometry.Lerp(from[i], to[i], Ease.SineInOut.At(share));
            for (var j = 0; j < Shown; j++)
                Place(cells[i, j], (int)turned + j - 1, turned);
        }
    }

    /// <summary>Puts a symbol on the round reel, where symbols look flatter towards the top and bottom.</summary>
    void Place(PictureView cell, int index, float turned)
    {
        var (sin, cos) = MathF.SinCos((turned - index) * Step * Geometry.Degrees);
        var high = Math.Clamp((cos - 0.3f) / 0.7f, 0, 1);
        cell.Picture = pictures[(index + pictures.Length) % pictures.Length];
        cell.Position = new(0, Drum * sin, 0);
        cell.Scale = new(1, high, 1);
        cell.Opacity = MathF.Min(high * 4, 1);
    }
}
