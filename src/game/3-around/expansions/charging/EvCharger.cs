using Tollaven.Engine;

namespace Tollaven;

/// <summary>A post with a plug and two screens. Players who aim at any part of it use the plug.</summary>
public sealed class EvCharger(EvChargePlug plug, EvChargerScreen[] screens) : InteractableObject
{
    const float CableReach = 6;

    public readonly EvChargePlug plug = plug;
    public EvChargingBay bay = null!;
    WalkMap.Piece? carRoom;

    public override bool ConditionForFrame => plug.IsCarried || plug.ConditionForFrame;
    public override bool IsInReach => plug.IsCarried || plug.IsInReach;
    public override string? FreeHandsHint => plug.FreeHandsHint;
    public override string ActionSprite => plug.IsCarried ? "TakeBack" : plug.ActionSprite;
    public override bool AnswersTaps => true;

    public static EvCharger Make(string name, Spot spot)
    {
        var post = Props.Make("ev_charger", Layers.Interactable).At(spot.Place, spot.Yaw);
        post.Name = name;
        var grip = post.Part("Plug");
        var plug = grip.Add(new EvChargePlug(grip, post.Part("Cable")) { hoseReach = CableReach, hangHeight = 0.3f });
        EvChargerScreen ScreenAt(string mark) => post.Part(mark).Add(new EvChargerScreen());
        return post.Add(new EvCharger(plug, [ScreenAt("Screen"), ScreenAt("Back screen")]) { Framed = grip });
    }

    protected override void Enabled() => carRoom = bay.KeepPeopleOff();
    protected override void Disabled() => carRoom?.Remove();

    public override void Interact()
    {
        CloseFrame();
        if (plug.IsCarried)
            plug.PutBack();
        else
            plug.Interact();
    }

    protected override void Update()
    {
        foreach (var screen in screens)
            screen.Show(bay.Current);
    }
}
