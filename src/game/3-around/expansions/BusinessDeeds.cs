namespace Tollaven;

// What wash and charging lot tell.

public readonly record struct CarWashed;
public readonly record struct CarPlugged;
