/*
 * Carries no data, so the type itself is the whole message.
 */
namespace Tollaven;

public readonly record struct BoatFuelled;
