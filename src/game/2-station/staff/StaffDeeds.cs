namespace Tollaven;

// What the staff tell.

/// <param name="How">"free", "energy", "vip" or "iap".</param>
public readonly record struct WorkerHired(Worker Worker, string How);
/// <summary>One sale, one filled car, one emptied box or one connected tanker.</summary>
public readonly record struct WorkerDidJob(string Worker);
