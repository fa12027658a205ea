namespace Content.Strongholds.Camps;

/// <summary>What has become of a camp of the foes.</summary>
public enum CampFate
{
    Hostile, Captured, Destroyed,
}
