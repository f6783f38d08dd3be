namespace Tollaven;

// What the tasks tell.

public readonly record struct TaskDone(string Task);
public readonly record struct TaskGiftTaken(string Task, int Gift);
