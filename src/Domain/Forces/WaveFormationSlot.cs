namespace Domain.Forces;

/// <summary>Where one foe stands in his wave, and which group he belongs to.</summary>
public readonly record struct WaveFormationSlot(int GroupIndex, int Row, int Column);
