using System.Globalization;
using Battlefield.Economy;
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

    public static void Apply(Arena field)
    {
        if (Enum.GetNames<Strength>().Any(Figures.ContainsKey)) Strengthen(field);
        foreach (var village in field.Rules.Villages)
        {
            var (health, purse) = (village.Get<HealthComponent>()!, village.Purse!);
            Try("houses", houses =>
            {
                health.SetMaxHealth(houses, preserveHealthRatio: false);
                health.ResetToFull();
            });
            Try("gold", gold => purse.SetResources((long)gold));
            Try("plunder", plunder => village.Get<Plunder>()!.Gold = (int)plunder);
            Try("income", income => purse.ResourceGainPerSecond = income);
        }
        Try("yield", yield => Array.ForEach(field.Towers, tower => tower.Get<TowerResourceProducer>()!.BaseGoldPerSecond = .5f * yield));
        Try("tribute", tribute => Array.ForEach(field.Camps, camp => camp.Get<Tribute>()!.GoldPerSecond = tribute));
        foreach (var archers in field.Camps.Select(static camp => camp.Get<ShotStats>()!))
        {
            Try("arrows", arrows => archers.ProjectileCount = (int)arrows);
            Try("wound", wound => archers.Damage = wound);
        }
    }

    /// <summary>A tower reads these strengths when it gets its owner, so each gets its owner once more.</summary>
    private static void Strengthen(Arena field)
    {
        foreach (var village in field.Rules.Villages)
            village.ConfigureMetaStatSource(new(static strength => Figures.GetValueOrDefault($"{strength}", 1)));
        foreach (var tower in field.Towers)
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
