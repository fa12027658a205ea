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
    private static readonly string[] Known = ["houses", "gold", "income", "yield", "arrows", "wound", .. Enum.GetNames<Strength>()];

    private static Dictionary<string, float> Figures => field ??= Read(Platform.Current.GetVariable("ORVANE_DUELS") ?? "");

    /// <exception cref="ArgumentException">A figure is unknown or has no number.</exception>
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

    private static Dictionary<string, float> Read(string text)
    {
        Dictionary<string, float> figures = [];
        foreach (var pair in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (pair.Split('=') is [var name, var number] && Known.Contains(name)
                && float.TryParse(number, CultureInfo.InvariantCulture, out var figure)) figures[name] = figure;
            else throw new ArgumentException($"\"{pair}\" changes nothing. Write FIGURE=NUMBER, with one of {string.Join(", ", Known)}.");
        return figures;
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
