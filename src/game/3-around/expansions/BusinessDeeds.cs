namespace Tollaven;

// The deeds of the car wash and the charging lot.

public readonly record struct CarWashed;
public readonly record struct CarPlugged;
