using Battlefield.Audio;
using Battlefield.Forces;
using Content.Armies;
using Content.Strongholds.Thicket;

namespace Battlefield.Scenes;

/// <summary>Shows the thorns in the region of a thicket for as long as it lasts.</summary>
[OnlyOne]
public sealed class ThicketFigure : Component
{
    private ThicketPatch? patch;

    /// <summary>Number of plants that grow there now.</summary>
    public int Plants => patch != null ? patch.Plants : 0;

    protected override void OnStart()
    {
        var radius = (float)Get<ModifierRegionComponent>()!.Definition.Radius;
        var level = Transform.Position.Y;
        patch = ThicketPatch.Grow(Transform.Position, radius, ArmyView.Of(this).Ground ?? ((_, _) => level));
        BattleSounds.Instance.OrNull()?.Play("thicketSounds", Transform.Position);
    }

    protected override void OnUpdate()
    {
        if (patch != null) patch.TimeScale = SceneSimulation.PaceOf(this);
    }

    protected override void OnDestroy()
    {
        if (patch != null) patch.Wither();
    }
}
