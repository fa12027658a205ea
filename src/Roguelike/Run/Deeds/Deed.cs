namespace Roguelike.Run;

/// <summary>A feat worth valor, once at each tier of difficulty.</summary>
/// <param name="Distinct">Different things count, not the same one again.</param>
/// <param name="Class">Only this class can earn it.</param>
/// <param name="Coop">Takes a partner.</param>
public sealed record Deed(
    string Id, string Name, string Rule, int Need, int Base, DeedScope Scope, DeedCredit Credit, bool Distinct = false,
    HeroClass? Class = null, bool Coop = false)
{
    /// <summary>What the record counts to.</summary>
    public int SaveNeed => Scope == DeedScope.Life ? Need : 1;
}
