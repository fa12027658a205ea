using Application.Match.Night;
using Battlefield.Match.Waves;
using Battlefield.Sky;
using Domain.Match.DayNight;

namespace Battlefield.Match;

/// <summary>Day and night of one battle, and everything that depends on them: the range of bows, waves and light.</summary>
[OnlyOne]
public sealed class MatchDayNightRuntime : Component
{
    private BattleWaves? battleWaves;
    private DayNightCycle? cycle;

    public DayNightCycle Cycle => cycle ??= new(new SceneClock(this));

    /// <summary>The clock that counts here: the battle's own cycle, or that of another machine.</summary>
    public IDayNightReadModel TimeOfDay { get; private set; } = null!;

    /// <summary>Gives a battle its day and night. Further calls return the same component.</summary>
    public static MatchDayNightRuntime Install(Component owner, BattleWaves? waves)
    {
        if (owner == null) throw new ArgumentNullException(nameof(owner));
        var existing = owner.Get<MatchDayNightRuntime>();
        if (existing != null) return existing;
        var runtime = owner.Add<MatchDayNightRuntime>();
        runtime.Begin(waves);
        return runtime;
    }

    /// <summary>Makes everything depend on another clock, as on machines that only watch the battle.</summary>
    public void BindReadModel(IDayNightReadModel source)
    {
        TimeOfDay = source;
        SceneTimeOfDay.Bind(this, source);
    }

    protected override void OnDestroy()
    {
        if (battleWaves != null) battleWaves.OnGameCompleted -= Complete;
        Cycle.Complete();
    }

    private void Begin(BattleWaves? waves)
    {
        battleWaves = waves;
        if (battleWaves != null)
        {
            battleWaves.BindWavePressure(new NightWavePressure(Cycle));
            battleWaves.OnGameCompleted += Complete;
            if (battleWaves.HasEnded) Cycle.Complete();
        }
        BindReadModel(Cycle);
    }

    private void Complete(bool success, int metaPoints) => Cycle.Complete();
}
