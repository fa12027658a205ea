namespace Battlefield.Forces;

/// <summary>Where new warriors start: at home, or at a rally point.</summary>
public readonly record struct DeploymentOriginResolution(bool ResetsToHome, Transform? RallyPoint)
{
    public static DeploymentOriginResolution Home() => new(true, null);

    public static DeploymentOriginResolution Rally(Transform point) => new(false, point);
}
