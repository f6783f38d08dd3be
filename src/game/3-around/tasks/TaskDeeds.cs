namespace Tollaven;

// Events that the tasks announce.

public readonly record struct TaskDone(string Task);
public readonly record struct TaskGiftTaken(string Task, int Gift);
