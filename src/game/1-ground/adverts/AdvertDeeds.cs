namespace Tollaven;

// What is told of adverts that pay for being watched, and of the VIP pass that pays without one. A placement says what for.

/// <summary>A button that pays for an advert has come into view.</summary>
/// <param name="IsPopup">In a window that is there for nothing else.</param>
public readonly record struct AdvertOffered(string Placement, bool IsPopup = false);
public readonly record struct AdvertOfferGone(string Placement, string Reason);

/// <summary>The player wanted to watch an advert, and there was none.</summary>
public readonly record struct AdvertMissed(string Placement);
/// <summary>He wants to watch one, and it is about to begin.</summary>
public readonly record struct AdvertAccepted(string Placement);
/// <summary>Told of all that happens to the advert from then on.</summary>
public readonly record struct AdvertProgressed(AdStep Step, string Placement);
/// <summary>The advert has paid and is closed, in whichever order.</summary>
public readonly record struct AdvertWatched(string Placement);

/// <param name="What">"Reward", "FreeShift", "GiftClaimed" or "Welcome".</param>
/// <param name="Detail">The placement or the plan.</param>
public readonly record struct PassUsed(string What, string Detail);
