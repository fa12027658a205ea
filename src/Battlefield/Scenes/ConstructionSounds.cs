using Battlefield.Audio;
using Battlefield.Sky;
using Battlefield.Strongholds;

namespace Battlefield.Scenes;

/// <summary>
/// Plays the hammers, chisels and saws of a tower's builders: often at a building site, now and then at a tower that is whole, and
/// never at night.
/// </summary>
[OnlyOne]
[Requires(typeof(Tower))]
public sealed class ConstructionSounds : Component
{
    /// <summary>Seconds between two strokes of one builder, at a building site and at a tower that is whole.</summary>
    private const float SiteStrokeSeconds = 1.6f, TowerStrokeSeconds = 14;

    /// <summary>Number of builders above which the noise doesn't grow.</summary>
    private const int MaxBuilders = 5;

    private readonly Dice dice = new(13);
    private Tower tower = null!;
    private double nextStroke;

    protected override void OnStart() => tower = Get<Tower>()!;

    protected override void OnUpdate()
    {
        var builders = Math.Min(tower.Inside.Builders, MaxBuilders);
        if (builders == 0 || SceneTimeOfDay.DarknessOf(this) > .5f || Clock.Now < nextStroke || SceneSimulation.IsPaused(this)) return;
        if (nextStroke > 0) BattleSounds.Instance.OrNull()?.Play("workSounds", Transform.Position);
        var isSite = tower.IsRuin || tower.Health < tower.MaxHealth;
        nextStroke = Clock.Now + (isSite ? SiteStrokeSeconds : TowerStrokeSeconds) / builders * dice.Between(.4f, 1.6f);
    }
}
