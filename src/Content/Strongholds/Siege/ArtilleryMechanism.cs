namespace Content.Strongholds.Siege;

public enum ArtilleryMechanism
{
    Ballista,
    Trebuchet,
}
