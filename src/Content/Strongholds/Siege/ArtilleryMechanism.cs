namespace Content.Strongholds.Siege;

/// <summary>Kind of a tower's weapon.</summary>
public enum ArtilleryMechanism
{
    Ballista,
    Trebuchet,
}
