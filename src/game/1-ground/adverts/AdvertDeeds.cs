namespace Tollaven;

// Deeds about rewarded adverts and the VIP pass. A placement is the name of the reward that the advert is watched for.

/// <summary>A button that offers a reward for an advert has appeared.</summary>
/// <param name="IsPopup">The button is in a window that has no other purpose.</param>
public readonly record struct AdvertOffered(string Placement, bool IsPopup = false);
public readonly record struct AdvertOfferGone(string Placement, string Reason);

/// <summary>The player wanted to watch an advert, and there was none.</summary>
public readonly record struct AdvertMissed(string Placement);
/// <summary>The player wants to watch an advert, and it is about to begin.</summary>
public readonly record struct AdvertAccepted(string Placement);
/// <summary>Something has happened to a rewarded advert: it has loaded, appeared, closed …</summary>
public readonly record struct AdvertProgressed(AdStep Step, string Placement);
/// <summary>The player has earned the reward and the advert has closed. Either may come first.</summary>
public readonly record struct AdvertWatched(string Placement);

/// <param name="What">"Reward", "FreeShift", "GiftClaimed" or "Welcome".</param>
/// <param name="Detail">The placement or the plan.</param>
public readonly record struct PassUsed(string What, string Detail);
