using Content.InterfaceArt;
using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Pictures for the roguelike's own views, by their purpose.</summary>
public sealed class UlmarUiSkin(StoneBronze skin)
{
    private readonly Dictionary<string, Sprite> abilitySigns =
        AbilitySigns.Names.ToDictionary(static name => name, name => skin.InRow("abilityIcons", name));

    public Sprite? Logo { get; } = skin.Sprite("logo");

    public Sprite? SlotSocket { get; } = skin.Sprite("slotSocket");

    public Sprite? SlotReady { get; } = skin.Sprite("slotReady");

    public Sprite? Gem { get; } = skin.Sprite("gem");

    public Sprite? BarFill { get; } = skin.Sprite("barFill");

    public Sprite? Vignette { get; } = skin.Sprite("vignette");

    public Sprite? Veil { get; } = skin.Sprite("veil");

    public Sprite? GlowSoft { get; } = skin.Sprite("glowSoft");

    public Sprite? Disc { get; } = skin.Sprite("disc");

    public Sprite? RouteMountains { get; } = skin.Sprite("routeMountains");

    public Sprite? RouteRing { get; } = skin.Sprite("routeRing");

    public Sprite? RouteBossFrame { get; } = skin.Sprite("routeBossFrame");

    public IReadOnlyDictionary<TouchControls.Icon, Sprite> TouchIcons { get; } = skin.Row<TouchControls.Icon>("touchIcons");

    public Sprite RouteSign(RouteNode place) => skin.InRow("routeIcons", place);

    /// <summary>Returns the picture of a building in the home village.</summary>
    public Sprite BuildingSign(MetaBuilding building) => skin.InRow("aulIcons", building);

    /// <param name="ability">English name of the ability.</param>
    public Sprite? AbilitySign(string ability) => abilitySigns.GetValueOrDefault(ability);

    public Sprite? BoonSign(BoonDefinition boon) => skin.Sprite(boon.Picture);
}
