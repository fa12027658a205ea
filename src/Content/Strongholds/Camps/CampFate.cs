namespace Content.Strongholds.Camps;

/// <summary>What has become of a foes' camp.</summary>
public enum CampFate
{
    Hostile, Captured, Destroyed,
}
