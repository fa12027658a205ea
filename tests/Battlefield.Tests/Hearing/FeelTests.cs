using System.Numerics;
using Battlefield.Audio;
using Battlefield.Forces;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine;
using Engine.Audio;
using Engine.Graphics;
using Varrow.EngineRuntime;
using static Varrow.EngineRuntime.GameplayFeedbackEventType;

namespace Battlefield.Tests.Hearing;

/// <summary>A whole battle, with events that players should feel: the view shakes, things flash, the device vibrates.</summary>
public sealed class FeelTests : IDisposable
{
    private readonly Transform eye;
    private readonly Vector3 rest;

    public FeelTests()
    {
        _ = new Field();
        BattleScenes.Register();
        Game.Load("Tutorial");
        Game.Step();
        // The first look over the land would move the view as well.
        Find.First<OpeningView>()!.Destroy();
        Field.Run(.1f);
        eye = Find.First<CameraMove>()!.Camera.Transform;
        rest = eye.Position;
    }

    private float Shaken => Vector3.Distance(eye.Position, rest);

    public void Dispose()
    {
        Game.Load("Field");
        Game.Step();
    }

    [Fact]
    public void Fifty_deaths_at_once_and_more_right_after_shake_the_view_once()
    {
        Die(50);
        for (var frame = 0; frame < 3; frame++)
        {
            Game.Step();
            Assert.InRange(Shaken, .0001f, .04f);
            Die(10);
        }
        Field.Run(.1f);
        Assert.Equal(0, Shaken, .0001f);
        Die(1);
        Assert.InRange(Shaken, .0001f, .04f);

        static void Die(int count)
        {
            for (var i = 0; i < count; i++) GameplayFeedbackEvents.Raise(EnemyDied, null);
        }
    }

    [Fact]
    public void The_very_first_hit_on_the_village_is_felt()
    {
        Find.First<Village>()!.Get<DamageReceiverComponent>()!.ApplyDamage(new(5));
        Game.Step();
        Assert.InRange(Shaken, .0001f, .5f);
    }

    [Fact]
    public void After_a_tower_has_fallen_a_wave_waits_with_its_shake()
    {
        GameplayFeedbackEvents.Raise(TowerDestroyed, null);
        Field.Run(.5f);
        GameplayFeedbackEvents.Raise(WaveSpawned, null);
        Assert.Equal(0, Shaken, .0001f);
        Field.Run(.3f);
        GameplayFeedbackEvents.Raise(WaveSpawned, null);
        Assert.InRange(Shaken, .0001f, .12f);
    }

    [Fact]
    public void A_tower_that_is_hit_flashes_and_vibrates_and_always_regains_its_colours()
    {
        var tower = Find.First<Tower>()!;
        var buzzes = Platform.Current.Vibrations;
        for (var hit = 0; hit < 3; hit++) GameplayFeedbackEvents.Raise(TowerDamaged, tower.Transform, amount: 5);
        Assert.Equal(buzzes + 1, Platform.Current.Vibrations);
        Assert.Contains(Find.All<MeshRenderer>(), Flashes);
        Find.First<BattleFeel>()!.Enabled = false;
        Field.Run(.14f);
        Assert.DoesNotContain(Find.All<MeshRenderer>(), Flashes);

        bool Flashes(MeshRenderer shown) => shown.HasValues && shown.Name.EndsWith("_Body", StringComparison.Ordinal)
            && Vector3.Distance(shown.Transform.Position, tower.Transform.Position) < 1;
    }

    [Fact]
    public void A_blow_is_heard_when_it_lands_also_in_a_match_that_has_to_wait_meanwhile()
    {
        var match = Field.Open("PvPArena");
        Game.StepUntil(BattleSounds.Prepare, seconds: 120);
        Game.Step();
        match.SpawnWarriors(match.Villages[0], WarriorType.Swordsman, match.Villages[1].Get<WarriorDestination>(), 1);
        Field.Run(.1f);
        var (man, heard) = (match.Villages[0].OwnedWarriors[0].Fighter, 0);
        BattleSounds.Instance!.Began += clip => heard += clip.Name.StartsWith("swordSounds", StringComparison.Ordinal) ? 1 : 0;
        man.BeginBlow();
        GameplayFeedbackEvents.Raise(SwordAttack, man.Transform);
        SceneSimulation.Find(man)!.SetScale(0);
        Field.Run(2);
        Assert.Equal(0, heard);
        SceneSimulation.Find(man)!.SetScale(1);
        Field.Run(man.BlowMoment + .1f);
        Assert.Equal(1, heard);
    }

    [Fact]
    public void The_noise_of_men_stays_around_the_player_when_the_view_jumps()
    {
        var match = Field.Open("PvPArena");
        Game.StepUntil(BattleSounds.Prepare, seconds: 120);
        match.SpawnWarriors(match.Villages[0], WarriorType.Swordsman, match.Villages[1].Get<WarriorDestination>(), 1);
        Field.Run(2);
        var (view, mixer) = (Find.First<CameraMove>()!, AudioListener.Mixer);
        var here = view.ViewFocusPosition;
        mixer.IsRecorded = true;
        Width(0);
        var (atRest, jumping) = (Width(0), Width(40));
        mixer.IsRecorded = false;
        Assert.InRange(jumping / atRest, .5f, 2);

        // Single sounds are the same in both ears, so only the noise of crowds makes a difference between them.
        float Width(float jump)
        {
            var (sum, heard) = (0f, new float[2 * (int)(Field.Frame * mixer.Rate)]);
            for (var frame = 0; frame < 100; frame++)
            {
                view.FocusOn(here + frame % 2 * jump * Vector3.UnitX);
                Game.Step();
                mixer.Record(heard);
                for (var i = 0; i < heard.Length; i += 2) sum += (heard[i] - heard[i + 1]) * (heard[i] - heard[i + 1]);
            }
            return sum;
        }
    }
}
