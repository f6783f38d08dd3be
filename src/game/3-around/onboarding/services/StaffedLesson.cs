using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The lesson of a business with a worker. The player does the job once, then hires somebody for it.</summary>
/// <param name="deedFlag">Flag that is saved once the job has been done.</param>
public abstract class StaffedLesson(string business, string deedFlag, string doneFlag) : ServiceLesson
{
    protected const int FirstJob = 0, Hiring = 1;
    const float HireDelay = 5; // seconds
    const float ShowsPlaceFor = 15; // seconds, long enough to walk there

    Node? hireSpot;
    bool showsPlace, wasShown;

    public override bool IsHiring => Stage == Hiring && HireWindow.OnboardingIsOpenFor(Worker);

    protected abstract Worker Worker { get; }
    /// <summary>Title of the instruction to visit the new business.</summary>
    protected abstract string Visit { get; }
    /// <summary>Where the helper leads players who buy the business after closing time.</summary>
    protected virtual Vector3 Place => Worker.Node.WorldPosition;
    StationExpansionCatalog.Entry Workplace => StationExpansionCatalog.Find(business)!;
    static BuyWorkerUI HireWindow => The.Staff.buyUI;

    protected override bool IsDue() => !Flags.Saved(doneFlag) && StationExpansions.IsOwned(business);

    protected override bool Advance()
    {
        if (!Flags.Saved(deedFlag))
            return WantsFirstJob();
        // The worker may already have come with a pack from the store.
        if (Worker.shift.IsWorkerIAPBought || Worker.shift.IsRunning)
            StationServiceOnboarding.RecordHire(Worker);
        if (Flags.Saved(Workplace.hiredFlag!))
            return AfterHiring();
        Stage = Hiring;
        return Waited(HireDelay) && MayInterrupt;
    }

    protected abstract bool WantsFirstJob();

    protected virtual bool AfterHiring()
    {
        Finish(doneFlag);
        return false;
    }

    /// <summary>
    /// True if the lesson should guide the player through the first job. False if a worker does the job. After closing time no customers
    /// come, so the lesson shows the new business once instead.
    /// </summary>
    protected bool WantsToServe(bool hasCustomer)
    {
        if (Worker.IsOnDuty)
            return false;
        showsPlace = !hasCustomer && The.Day.dayPart == DayNightCycle.DayParts.End;
        if (!showsPlace)
            return Tablet.isOpen ? hasCustomer || The.Day.IsRunning : hasCustomer && !IsPlayerBusy;
        wasShown |= !Tablet.isOpen && !IsPlayerBusy && Waited(ShowsPlaceFor);
        return !wasShown && !IsPlayerBusy;
    }

    public override void Guide()
    {
        if (Stage == FirstJob && showsPlace)
            ShowPlace();
        else if (Stage == FirstJob)
            GuideFirstJob();
        else if (!The.Guidance.CloseTablet())
            GuideHire();
    }

    void ShowPlace()
    {
        if (!The.Guidance.CloseTablet(Visit))
            The.Guidance.World(The.Guidance.Marker(Place), Visit, "It is all yours! Your first customers come in the morning.", dim: false);
    }

    protected abstract void GuideFirstJob();

    void GuideHire()
    {
        var (_, _, meet, free) = Workplace.lines;
        if (IsHiring)
            The.Guidance.UI(HireWindow.energyButton, free.Title, free.Body);
        else if (!LeadIndoors())
            The.Guidance.World(hireSpot ??= Worker.Node.InChildren<BuyWorkerCollider>().First().Node, meet.Title, meet.Body);
    }

    /// <summary>Guides the player to the door of the room where the worker rests. Returns false if there is no door in between.</summary>
    protected virtual bool LeadIndoors() => false;
}
