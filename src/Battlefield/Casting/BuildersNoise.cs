using Battlefield.Hearing;
using Battlefield.Strongholds;
using Content.Lights;

namespace Battlefield.Casting;

/// <summary>
/// Hammers, chisels and saws of those who work at a tower. Most is heard of a building site; whoever only keeps a whole tower in
/// repair strikes now and then, and at night everybody rests.
/// </summary>
[OnlyOne]
[Requires(typeof(Tower))]
public sealed class BuildersNoise : Component
{
    /// <summary>Seconds from one stroke of a man to his next, while he builds and while he looks after what stands.</summary>
    private const float Builds = 1.6f, Tends = 14;

    /// <summary>More than so many hammers are no busier.</summary>
    private const int Most = 5;

    private readonly Dice dice = new(13);
    private Tower tower = null!;
    private double next;

    protected override void OnStart() => tower = Get<Tower>()!;

    protected override void OnUpdate()
    {
        var hands = Math.Min(tower.Inside.Builders, Most);
        if (hands == 0 || LocalLightField.Night > .5f || Clock.Now < next || SceneSimulation.IsPaused(this)) return;
        if (next > 0) BattleSounds.Instance.OrNull()?.Play("workSounds", Transform.Position);
        var isSite = tower.IsRuin || tower.Health < tower.MaxHealth;
        next = Clock.Now + (isSite ? Builds : Tends) / hands * dice.Between(.4f, 1.6f);
    }
}
