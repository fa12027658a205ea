namespace Roguelike.Run;

/// <summary>A feat that earns valor, once at each tier of difficulty.</summary>
/// <param name="Need">Number of feats that it takes.</param>
/// <param name="Base">Valor that it earns at the easiest tier.</param>
/// <param name="Distinct">Whether only different feats count, not the same one again.</param>
/// <param name="Class">The only class that can earn it, or null for all.</param>
/// <param name="Coop">Whether it takes a partner.</param>
public sealed record Deed(
    string Id, string Name, string Rule, int Need, int Base, DeedScope Scope, DeedCredit Credit, bool Distinct = false,
    HeroClass? Class = null, bool Coop = false)
{
    /// <summary>The number to which the player's record counts.</summary>
    public int SaveNeed => Scope == DeedScope.Life ? Need : 1;
}
