using System.Numerics;
using Engine;
using Engine.Physics;
using Roguelike.Feel;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Feel;

/// <summary>An empty scene with a <see cref="JuiceKit"/>, in which a frame takes a hundredth of a second.</summary>
public abstract class FeelScene : IDisposable
{
    private const float Frame = .01f;

    protected FeelScene()
    {
        (Clock.FixedFrameSeconds, GameFeel.SuppressTimeEffects, Gore.Off) = (Frame, false, false);

        // A fight that ended in slow motion before this test would slow it as well.
        do Game.Step();
        while (GameTime.Feel < 1);
        GameTime.Reset();
        Clear();

        // Texts that another test showed outlast its scene, and fade within a second. Afterwards the last frame has the fixed length as
        // well.
        Pass(1);
        new SceneObject("Kit").Add<JuiceKit>();
    }

    public void Dispose()
    {
        // Effects that run on real time must end before the next test begins.
        Pass(1);
        Clear();
        GameTime.Reset();
        Game.Step();
        GC.SuppressFinalize(this);
    }

    /// <summary>Removes what other tests have left in the scene.</summary>
    private static void Clear()
    {
        while (Game.Scene.Roots is [var thing, ..]) thing.Owner.DestroyNow();
    }

    protected static void Pass(float seconds)
    {
        for (var i = MathF.Round(seconds / Frame); i > 0; i--) Game.Step();
    }

    /// <summary>Creates a fighter who can be hurt and pushed.</summary>
    protected static CombatTargetComponent Body(CombatTeam team, Vector3 at = default, float health = 100)
    {
        var made = SceneObject.CreateInactive("body");
        made.Transform.Position = at;
        made.Add<HealthComponent>().StartingHealth = health;
        made.Add<CharacterBody>();
        made.Add<KnockbackReceiver>();
        var body = made.Add<CombatTargetComponent>();
        made.SetActive(true);
        body.SetTeam(team);
        return body;
    }

    protected static float Health(CombatTargetComponent body) => body.Get<HealthComponent>()!.CurrentHealth;
}
