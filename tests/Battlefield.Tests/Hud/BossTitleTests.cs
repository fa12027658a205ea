using System.Numerics;
using Battlefield.Match.Waves;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Content.Armies;
using Engine;
using Engine.Canvas;

namespace Battlefield.Tests.Hud;

public sealed class BossTitleTests
{
    /// <summary>
    /// Creates the boss in the middle of a frame, after the first calls of new components, as camps and messages from other machines
    /// do.
    /// </summary>
    private sealed class Herald : Component
    {
        public Boss? Boss { get; private set; }

        protected override void OnUpdate()
        {
            if (Boss == null) Boss = BattleTemplates.Foes[RaiderKind.Boss].Spawn(new(5, 0, 5), Quaternion.Identity, Owner.Scene).Get<Boss>();
        }
    }

    [Fact]
    public void A_boss_who_appears_within_a_frame_shows_his_mutation_as_title()
    {
        _ = new Field();
        new SceneObject("Army").Add<ArmyView>();
        List<string> errors = [];
        void Notice(LogLine line)
        {
            if (line.Kind == LogKind.Exception) errors.Add(line.Message);
        }
        Log.Written += Notice;
        var herald = new SceneObject("Herald").Add<Herald>();
        Game.Step();
        Game.Step();
        Log.Written -= Notice;

        Assert.Empty(errors);
        var mutation = herald.Boss!.Mutation.Current!.Definition;
        var page = Find.All<CanvasRoot>().Single(static page => page.Name == "Boss title");
        Assert.Equal([mutation.Name, mutation.Description], page.Owner.GetAllInChildren<Label>(true).Select(static label => label.Text));
    }
}
