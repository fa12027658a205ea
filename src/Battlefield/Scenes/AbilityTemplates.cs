using Battlefield.Forces;
using Battlefield.Match.Tables;
using Content.Armies;
using SharedKernel.Identifiers;

namespace Battlefield.Scenes;

/// <summary>Templates of the objects that a player's abilities create.</summary>
internal static class AbilityTemplates
{
    /// <summary>Thorns that slow foes down.</summary>
    public static readonly Template Thicket = new("Thicket", static made => made.Wear<ThicketFigure>());

    /// <summary>A strike of shells from the sky.</summary>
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
        // If shells hurt walls, one strike would end a match between villages in its first minute, and destroy a tower every minute
        // after.
        shell.SparesWalls = true;
        made.Wear<MissileFigure>(static ball => ball.Kind = MissileKind.Ball);
        made.Wear<ShellFigure>(static ball => ball.FallsFromSky = true);
    });
}
