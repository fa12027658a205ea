using Domain.Strongholds.Contributions;

namespace Battlefield.Forces;

/// <summary>So many of each trade.</summary>
public readonly record struct People(int Builders, int Archers, int Swordsmen)
{
    public int Total => Builders + Archers + Swordsmen;

    public static People operator -(People all, People some) =>
        new(all.Builders - some.Builders, all.Archers - some.Archers, all.Swordsmen - some.Swordsmen);

    public static People Counted(Func<UnitRoleId, int> count) =>
        new(count(UnitRoleId.Builder), count(UnitRoleId.Archer), count(UnitRoleId.Swordsman));

    /// <summary>Nobody where there would be fewer than that.</summary>
    public People OrNobody() => new(Math.Max(Builders, 0), Math.Max(Archers, 0), Math.Max(Swordsmen, 0));

    public UnitRequirementSet ToRequirementSet() => UnitRequirementSet.ForCoreRoles(Builders, Archers, Swordsmen);

    public UnitContribution[] ToContributions() =>
        [new(UnitRoleId.Builder, Builders), new(UnitRoleId.Archer, Archers), new(UnitRoleId.Swordsman, Swordsmen)];
}
