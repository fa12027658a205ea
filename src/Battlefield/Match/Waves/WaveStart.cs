namespace Battlefield.Match.Waves;

/// <summary>A wave that has just been called up.</summary>
/// <param name="Number">Its place in the schedule, from 1 on.</param>
/// <param name="Strength">The number that its foes were written for; an alarm sends stronger ones.</param>
public readonly record struct WaveStart(int Number, int Strength, int Enemies, bool IsBoss);
