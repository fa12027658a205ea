using System.Globalization;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Domain.Economy.Upgrades;

namespace Harness.Duels;

/// <summary>
/// Tries out other numbers for an arena than its table has, without a build. ORVANE_DUELS lists them: "houses=24 gold=1500 income=5
/// yield=.65", and factors for the strengths of all sides, such as "TowerHealth=1.2".
/// </summary>
internal static class BalanceOverrides
{
    private static readonly Dictionary<string, float> Figures = (Platform.Current.GetVariable("ORVANE_DUELS") ?? "")
        .Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static pair => pair.Split('='))
        .ToDictionary(static pair => pair[0], static pair => float.Parse(pair[1], CultureInfo.InvariantCulture));

    public static void Apply(Arena arena)
    {
        if (Enum.GetNames<Strength>().Any(Figures.ContainsKey)) Strengthen(arena);
        foreach (var village in arena.Rules.Villages)
        {
            var (health, purse) = (village.Get<HealthComponent>()!, village.Purse!);
            Try("houses", houses =>
            {
                health.SetMaxHealth(houses, preserveHealthRatio: false);
                health.ResetToFull();
            });
            Try("gold", gold => purse.SetResources((long)gold));
            Try("income", income => purse.ResourceGainPerSecond = income);
        }
        Try("yield", yield => Array.ForEach(arena.Towers, tower => tower.Get<TowerResourceProducer>()!.BaseGoldPerSecond = .5f * yield));
        foreach (var archers in arena.Camps.Select(static camp => camp.Get<ShotStats>()!))
        {
            Try("arrows", arrows => archers.ProjectileCount = (int)arrows);
            Try("wound", wound => archers.Damage = wound);
        }
    }

    /// <summary>A tower reads these strengths when it gets its owner, so each gets its owner once more.</summary>
    private static void Strengthen(Arena arena)
    {
        foreach (var village in arena.Rules.Villages)
            village.ConfigureMetaStatSource(new(static strength => Figures.GetValueOrDefault($"{strength}", 1)));
        foreach (var tower in arena.Towers)
        {
            var owner = tower.OwnerVillage;
            tower.SetOwnerVillage(null);
            tower.SetOwnerVillage(owner);
        }
    }

    private static void Try(string name, Action<float> apply)
    {
        if (Figures.TryGetValue(name, out var figure)) apply(figure);
    }
}
