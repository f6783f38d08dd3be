using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The pins above everybody who waits for the player. For people out of sight, a pin at the edge of the screen points the way. One pin is
/// enough for all who wait in the same direction.
/// </summary>
public sealed class StationServiceAlertIndicator : Element
{
    const float PinRoom = 104;
    const float EdgeFollow = 14;
    const float Afar = 15; // metres; pins further away than this are joined if they are close to each other
    const float AppearTime = 0.12f;
    const double ReleaseHold = 0.35, ReleaseFade = 0.2;

    sealed class Request(ServicePin pin)
    {
        public readonly ServicePin pin = pin;
        public readonly WorldMark mark = new();
        public double shownAt, releaseAt = -1;
        public Vector2 place;
        // These are only valid while the pins of a frame are arranged:
        public Vector2 wanted;
        public bool isAfar;
        public int waiting;

        public bool IsFree => pin.Caller == null || releaseAt >= 0;
        /// <summary>1, and less while the pin fades out.</summary>
        public float Strength => releaseAt < 0 ? 1 : 1 - MathF.Max(0, (float)((Now - releaseAt - ReleaseHold) / ReleaseFade));
    }

    readonly List<Request> requests = [], shown = [];
    readonly MarkRoom room = new();

    public StationServiceAlertIndicator() : base("Attention")
    {
        Hit = Hit.BranchThrough;
        Add(new EachFrame(Arrange));
    }

    static double Now => StationSimulationTime.Clock.Now;
    float Pixels => Canvas?.PixelsPerUnit ?? 1;

    /// <summary>Shows a pin above the caller. If the caller's last pin is still fading out, it comes back.</summary>
    public void Show(Waiting caller, ServiceCall call)
    {
        var request = requests.Find(each => each.pin.Call == call && each.pin.Caller == caller)
            ?? requests.Find(each => each.pin.Call == call && each.IsFree);
        if (request == null)
            requests.Add(request = new(Add(new ServicePin(call))));
        if (request.pin.Caller != caller)
            (request.pin.Caller, request.shownAt, request.place) = (caller, Now, default);
        request.releaseAt = -1;
        request.pin.Active = true;
    }

    /// <summary>Fades out the caller's pin after a moment, in case the caller has only stepped forward.</summary>
    public void Hide(Waiting caller)
    {
        foreach (var request in requests)
        {
            if (request.pin.Caller == caller && !request.IsFree)
                request.releaseAt = Now;
        }
    }

    void Arrange()
    {
        Opacity = StationServiceAlerts.IsQuiet || CheckoutPaymentScreens.AnyOpen || OnboardingModalScope.BlocksTaskHud ? 0 : 1;
        if (Opacity == 0)
            return;
        room.Clear(Pixels);
        var pointer = The.Hud.itemPointer;
        if (pointer.Opacity > 0)
            room.Take(pointer.OnScreen);
        // At a counter the customer stands in front of the pumps, whose pins would cover the customer's face.
        var served = The.Player.player.Get<SimulationPlayerController>()!.counter?.line.FirstCustomer?.Get<Waiting>()?.OnScreen;
        if (served != null)
            room.Take(served.Value);

        shown.Clear();
        foreach (var request in requests)
        {
            if (!Locate(request))
                continue;
            if (InSameDirection(request) is { } other)
            {
                other.waiting += request.IsFree ? 0 : 1;
                request.pin.Opacity = 0;
            }
            else
                shown.Add(request);
        }
        foreach (var request in shown)
            Place(request, served ?? default);
    }

    /// <summary>Finds out where the pin points. False if nobody needs it any more.</summary>
    bool Locate(Request request)
    {
        var pin = request.pin;
        if (pin.Caller is not { IsLive: true } || request.Strength <= 0)
        {
            (pin.Caller, pin.Active) = (null, false);
            return false;
        }
        var point = pin.Caller.PinPoint(pin.Call);
        request.wanted = request.mark.PlaceOf(point, room.Frame);
        request.isAfar = Vector3.Distance(point, App.Look.Camera.Place) > Afar;
        request.waiting = 1;
        return true;
    }

    Request? InSameDirection(Request request)
    {
        var (mark, near) = (request.mark, 1.5f * PinRoom * Pixels);
        foreach (var other in shown)
        {
            if (mark.IsInSight == other.mark.IsInSight && (mark.IsInSight
                ? request.isAfar && other.isAfar && Vector2.Distance(request.wanted, other.wanted) < near
                : mark.Way.X < 0 == other.mark.Way.X < 0))
                return other;
        }
        return null;
    }

    /// <summary>Finds a free place for the pin, next to those that already have one.</summary>
    void Place(Request request, Rect served)
    {
        var (pin, mark, wanted, size) = (request.pin, request.mark, request.wanted, PinRoom * Pixels);
        pin.Count(request.waiting);
        if (mark.IsInSight)
        {
            wanted.Y -= (ServicePin.Disc + ServicePin.Tip) * Pixels; // the pin's tip is at the point, not its centre
            // Next to the pointer of a lesson, the pin would cover the thing that the pointer shows.
            if (The.Hud.itemPointer is { Opacity: > 0, IsOverItsTarget: true } pointer && pointer.OnScreen.Grown(size / 2).Contains(wanted))
            {
                pin.Opacity = 0;
                return;
            }
        }
        wanted = mark.IsInSight ? room.TakeNear(wanted, size) : room.TakeOnBorder(wanted, size);
        // The pin glides a little way along the edge, but never across the picture.
        var glides = !mark.IsInSight && Vector2.Distance(request.place, wanted) < size;
        request.place = glides ? Vector2.Lerp(request.place, wanted, Geometry.CatchUp(EdgeFollow, App.Real.Delta)) : wanted;
        pin.PutAt(request.place);
        pin.Turn(mark.IsInSight ? Vector2.UnitY : mark.Way);
        // Somebody right in front of the player needs no pin that points up at their face.
        var isOnFace = !mark.IsInSight && mark.Way.Y < -0.7f && pin.Caller!.OnScreen.Contains(request.place)
            || served.Grown(ServicePin.Disc * Pixels).Contains(request.place);
        var age = (float)(Now - request.shownAt);
        pin.Opacity = isOnFace ? 0 : MathF.Min(age / AppearTime, request.Strength);
        pin.Zoom = 1 + 0.035f * MathF.Sin(7 * age);
    }
}
