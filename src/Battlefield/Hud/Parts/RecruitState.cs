namespace Battlefield.Hud;

/// <summary>What recruits cost now, whether the village can pay that, and whether they have anywhere to go.</summary>
/// <param name="Cost">Of the whole batch; nobody sells them where it is missing.</param>
public readonly record struct RecruitState(long? Cost, bool Affordable = true, bool Available = true)
{
    public bool Ready => Affordable && Available && Cost is not null;
}
