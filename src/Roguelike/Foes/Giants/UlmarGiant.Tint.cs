namespace Roguelike.Foes;

public sealed partial class UlmarGiant
{
    /// <summary>Shares of a tint that the giant's skin takes on: usually, and for a hurler or while he rages.</summary>
    private const float BodyTint = .28f, RageWash = .6f;

    private static readonly PropertyId Main = "_Color", Emission = "_EmissionColor";

    private readonly Dictionary<Renderer, (Material Own, Colour Base, Colour Glow)> tintBases = [];

    public Colour? AppliedTint { get; private set; }

    /// <summary>
    /// Colours the giant's gear, and his skin by a share of the colour. It always starts from the original colours, so tints never add
    /// up.
    /// </summary>
    public void TintVisual(Colour colour, float bodyWash)
    {
        AppliedTint = colour;
        var skin = Colour.Mix(Colour.White, colour, Math.Clamp(bodyWash, 0, 1));
        foreach (var renderer in Owner.GetAllInChildren<Renderer>(includeInactive: true))
        {
            if (renderer is SpriteRenderer or BatchRenderer || renderer.Name == GiantRegalia.StoneName || renderer.Material is not { } worn) continue;
            if (!worn.Has(Main)) continue;
            if (!tintBases.TryGetValue(renderer, out var entry) || !ReferenceEquals(worn, entry.Own))
            {
                entry = (new(worn), worn.Colour, worn.Has(Emission) ? worn.Vector(Emission) : Colour.Black);
                tintBases[renderer] = entry;
                renderer.Material = entry.Own;
            }
            var tint = renderer is SkinnedMeshRenderer ? skin : colour;
            entry.Own.Colour = renderer is SkinnedMeshRenderer ? entry.Base * tint : tint;
            entry.Own.Set(Emission, entry.Glow * tint);
        }
    }
}
