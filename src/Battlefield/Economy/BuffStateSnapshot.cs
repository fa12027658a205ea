namespace Battlefield.Economy;

/// <summary>One active buff as it travels from the host to those who watch.</summary>
/// <param name="BuffIndex">Its place among the buffs that the village offers.</param>
public readonly record struct BuffStateSnapshot(int BuffIndex, float RemainingTime);
