using System.Numerics;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match;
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

    [Fact]
    public void The_title_of_a_boss_behind_the_dock_stands_above_it_and_above_a_notice()
    {
        Field.Open("Tutorial");
        var (hud, view) = (Find.First<BattleInterface>()!.Hud!, Find.First<Commander>()!.View);
        hud.ClearNotices();
        var between = (Find.First<Village>()!.Transform.Position + Find.First<EnemyCamp>()!.Transform.Position) / 2;
        var boss = BattleTemplates.Foes[RaiderKind.Boss].Spawn(between, Quaternion.Identity, Game.Scene);
        for (var north = 0; HeadHeight() > hud.DockTop - 20; north++)
        {
            view.FocusOn(boss.Transform.Position + new Vector3(0, 0, north));
            Game.Step();
        }
        Assert.InRange(HeadHeight(), 1, hud.DockTop);
        Assert.Equal(hud.DockTop, TitleBottom(), 1f);
        hud.Tell("A notice");
        Game.Step();
        Assert.Equal(hud.NoticeEnd.Y, TitleBottom(), 1f);

        float HeadHeight() => view.Camera.WorldToScreen(boss.Transform.Position + new Vector3(0, 4.2f, 0)).Y;

        static float TitleBottom() =>
            Find.All<CanvasRoot>().Single(static page => page.Name == "Boss title").Owner.GetAllInChildren<Label>(true)
                .Min(static label => label.Box.OnScreen().Low.Y);
    }

    [Fact]
    public void A_boss_before_the_selected_tower_leaves_its_numbers_readable()
    {
        Field.Open("Tutorial");
        var commander = Find.First<Commander>()!;
        Find.First<BattleInterface>()!.Hud!.ClearNotices();
        var tower = Find.First<Tower>()!;
        commander.SelectEntity(tower.Get<EntitySelectionTarget>());
        BattleTemplates.Foes[RaiderKind.Boss].Spawn(tower.Transform.Position - new Vector3(0, 0, 4), Quaternion.Identity, Game.Scene);
        commander.View.FocusOn(tower.Transform.Position);
        for (var i = 0; i < 3; i++) Game.Step();

        var numbers = Array.FindAll(TextsOf("Garrison quantities"), static number => number.Owner.Active);
        var room = tower.Get<Garrison>()!.Room;
        Assert.Equal(Trades.All.Count(trade => room[trade] > 0), numbers.Length);
        var highestNumber = numbers.Max(static number => number.Box.OnScreen().High.Y);
        Assert.True(TextsOf("Boss title").Min(static line => line.Box.OnScreen().Low.Y) >= highestNumber - 2);

        static Label[] TextsOf(string page) =>
            [.. Find.All<CanvasRoot>().Single(root => root.Name == page).Owner.GetAllInChildren<Label>(true)];
    }

    /// <summary>A running buff at the upper left once pushed the title of every boss on that side far away from him.</summary>
    [Fact]
    public void The_title_of_a_boss_below_the_running_buffs_stands_above_him()
    {
        Field.Open("Tutorial");
        var (hud, view) = (Find.First<BattleInterface>()!.Hud!, Find.First<Commander>()!.View);
        var village = Find.First<Village>()!;
        village.VillageBuffs!.ActivateBuff(village.VillageBuffs.AvailableBuffs[0]);
        var boss = BattleTemplates.Foes[RaiderKind.Boss].Spawn(village.Transform.Position + new Vector3(20, 0, 30), Quaternion.Identity, Game.Scene);
        hud.ClearNotices();
        for (var i = 0; i < 3; i++)
        {
            view.FocusOn(view.FocusFor(boss.Transform.Position, new(.2f, .42f)));
            Game.Step();
        }
        Assert.False(hud.Running.IsEmpty);
        var head = view.Camera.WorldToScreen(boss.Transform.Position + new Vector3(0, 4.2f, 0));
        var title = Find.All<CanvasRoot>().Single(static page => page.Name == "Boss title").Owner.GetInChildren<Label>()!.Box.OnScreen();
        Assert.InRange((title.Low.X + title.High.X) / 2, head.X - 5, head.X + 5);
    }
}
