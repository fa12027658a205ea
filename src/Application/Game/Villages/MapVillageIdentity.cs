using SharedKernel.Identifiers;

namespace Application.Game.Villages;

/// <summary>A village of the campaign map goes by the name of its scene.</summary>
public static class MapVillageIdentity
{
    public const string Prefix = "map.village.";

    public static CatalogId FromSceneName(string sceneName)
    {
        ArgumentNullException.ThrowIfNull(sceneName);
        return CatalogId.Parse(Prefix + sceneName);
    }
}
