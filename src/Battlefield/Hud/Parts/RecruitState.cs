namespace Battlefield.Hud;

/// <summary>What a recruit costs now, whether the village can pay that, and whether he has anywhere to go.</summary>
public readonly record struct RecruitState(string Cost, bool Affordable = true, bool Available = true)
{
    public bool Ready => Affordable && Available;
}
