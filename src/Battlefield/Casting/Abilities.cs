using Battlefield.Forces;
using Battlefield.Match.Tables;
using Content.Armies;
using SharedKernel.Identifiers;

namespace Battlefield.Casting;

/// <summary>What a player's abilities put onto the field.</summary>
internal static class Abilities
{
    /// <summary>Thorns that hold foes up.</summary>
    public static readonly Template Thicket = new("Thicket", static made => made.Wear<ThicketFigure>());

    /// <summary>Shells from far above.</summary>
    public static readonly Template Artillery = new("Artillery strike", static made =>
    {
        made.Add<ArtilleryStrikeEffectComponent>().ProjectileTemplate = Shell;
        made.Wear<BarrageFigure>();
    });

    public static readonly Template Shell = new("Shell", static made =>
    {
        var shell = made.Add<Projectile>();
        shell.Flight = new(
            CatalogId.Parse("projectile.shell"), speed: 130, arcRatio: 0, lifetime: 5, TowerRow.StrikeRadius, hitTolerance: 2, effectDuration: 1);
        // One call would end a match between villages before its first minute, and a tower every minute after.
        shell.SparesWalls = true;
        made.Wear<MissileFigure>(static ball => ball.Kind = MissileKind.Ball);
        made.Wear<ShellFigure>(static ball => ball.Falls = true);
    });
}
