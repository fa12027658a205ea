namespace Battlefield.Network;

/// <summary>An engine on a tower begins a shot.</summary>
/// <param name="Engine">Its place on the tower.</param>
/// <param name="Aim">The way in which it points.</param>
/// <param name="Period">Seconds from one shot to the next.</param>
internal readonly record struct EngineShot(int Engine, Vector3 Aim, float Period);
