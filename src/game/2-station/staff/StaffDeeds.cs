namespace Tollaven;

/// <param name="How">"free", "energy", "vip" or "iap".</param>
public readonly record struct WorkerHired(Worker Worker, string How);
/// <summary>A worker has finished a sale, filled a car, emptied a box or connected the tanker.</summary>
public readonly record struct WorkerDidJob(string Worker);
