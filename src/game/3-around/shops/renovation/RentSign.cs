using System.Numerics;
using Tollaven.Engine;
using static Tollaven.ShopNightArt;

namespace Tollaven;

/// <summary>The sign next to the shop's door. It shows the rent, swings when the box is full, and lets the player collect it.</summary>
public sealed class RentSign(ShopRenovation renovation) : InteractableObject
{
    const double NodEvery = 4, NodTime = 0.9, ClockEvery = 5;

    static readonly Colour Navy = "#14285C", Full = "#C42E1C";

    readonly Label amount = new("", Words(50, Colour.White)) { Verbatim = true };
    readonly LocalizedText left = new("", Words(26, Colour.White));
    readonly Bar fill = new();
    readonly Throttle nods = new(NodEvery);
    Node swing = null!, face = null!;
    double nextClock;

    public override bool ConditionForFrame => renovation.Rent > 0;
    public override string ActionSprite => "TipJar";
    public override bool AnswersTaps => true;

    /// <summary>Adds the sign to the shop. It is visible once the shop is open.</summary>
    public static void Hang(ShopRenovation shop)
    {
        var sign = Props.Make("rent_sign", Layers.Interactable).At(shop.Shop.SignAt);
        (sign.Name, sign.Active) = ("Rent sign", shop.IsOpen);
        sign.Add(new BoxCollider(new(1.2f, 0.75f, 0.2f)) { Trigger = true, Centre = new(0, -0.1f, 0.13f) });
        sign.Add(new RentSign(shop));
        shop.Add(sign);
        shop.Changed.Add(() => sign.Active = shop.IsOpen);
    }

    protected override void Created()
    {
        (swing, face) = (Node.Part("Swing"), Node.Part("Face"));
        var sheet = new Canvas("Rent") { UnitsPerMetre = 380, Size = new(416, 180) };
        sheet.Add(new Panel(new(20, new Coat(0, "#FFFAF0", "#FBEBD0"))));
        sheet.Add(new IconView("Cash").Put(12, 36, 108, 108));
        sheet.Add(new Label("Collect rent", Words(32, Navy)).Put(126, 10, 278, 42));
        sheet.Add(amount.Put(126, 48, 278, 60));
        sheet.Add(fill.Put(136, 110, 258, 24));
        sheet.Add(left.Put(126, 138, 278, 34));
        face.Add(sheet);
        renovation.RentChanged.Add(Show);
        renovation.Changed.Add(Show);
        Show();
    }

    protected override void Update()
    {
        if (App.Real.Now >= nextClock)
            Show();
        if (!nods.Allows(Clock))
            return;
        if (renovation.RentFull)
            Nod(6);
    }

    public override void Interact()
    {
        if (renovation.CollectRent(face.WorldPosition))
            Nod(9);
        CloseFrame();
    }

    void Show()
    {
        nextClock = App.Real.Now + ClockEvery;
        var (rent, cap, isFull) = (renovation.Rent, renovation.RentCap, renovation.RentFull);
        amount.Show($"{rent:N0}<size=55%> / {cap:N0}</size>");
        fill.Set((float)rent / cap);
        left.Set(isFull ? "Box full" : "Full in {0}", Duration(renovation.RentSecondsToFull));
        amount.Tint = left.Tint = isFull ? Full : Navy;
    }

    // The sign only swings away from the wall, never into it.
    void Nod(float degrees) => swing.Tween("nod", NodTime, t =>
        swing.Rotation = Geometry.Turn(0, -MathF.Abs(MathF.Exp(-4 * t) * MathF.Sin(3 * MathF.PI * t) * degrees))).Ease(Ease.Linear);
}
