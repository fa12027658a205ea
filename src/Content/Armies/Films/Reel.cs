using System.Numerics;

namespace Content.Armies.Films;

/// <summary>All that is on film of one kind of body, from the finest detail to the coarsest, which also throws its shadow.</summary>
/// <param name="Height">How tall it stands, in metres.</param>
/// <param name="Blade">Where the tip and the middle of its weapon are in every row.</param>
/// <param name="Hand">Where its left hand is in every row.</param>
public sealed record Reel(
    string Name, float Height, Film[] Films, IReadOnlyDictionary<Act, Take> Takes, (Vector3 Tip, Vector3 Middle)[] Blade,
    Vector3[] Hand)
{
    public bool Has(Act act) => Takes.ContainsKey(act);

    public Take this[Act act] => Takes.TryGetValue(act, out var take) ? take : Takes[Act.Stand];
}
