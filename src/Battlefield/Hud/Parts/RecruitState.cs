namespace Battlefield.Hud;

/// <summary>What recruits cost now, whether the village can pay that, and whether they have anywhere to go.</summary>
/// <param name="Cost">Of the whole batch; nobody sells them where it is missing.</param>
/// <param name="Need">What the place to which they would go needs of them.</param>
/// <param name="Batch">How many go at once.</param>
public readonly record struct RecruitState(long? Cost, bool Affordable = true, bool Available = true, RecruitNeed? Need = null, int Batch = 1)
{
    public bool Ready => Affordable && Available && Cost is not null;
}
