using System.Numerics;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match;
using Battlefield.Match.Tables;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Harness.Replay;
using Varrow.EngineRuntime;
using Varrow.Interface;

namespace Battlefield.Tests.Hud;

// Keys and pads.
public sealed partial class PointerTests
{
    [Fact]
    public void Keys_alone_choose_a_tower_and_send_people_there()
    {
        var home = controller.LocalVillage!;
        Tap(Key.Tab);
        var nearest = Find.All<Tower>().MinBy(tower => Vector3.Distance(tower.Transform.Position, home.Transform.Position))!;
        Assert.Equal(nearest.Get<EntitySelectionTarget>(), controller.SelectedEntity);
        Tap(Key.Left);
        Assert.Equal("BUILDER", Focus.Selected!.Name);
        Tap(Key.Right);
        Assert.Equal("ARCHER", Focus.Selected!.Name);
        Tap(Key.Return);
        Assert.Equal(1, home.GetAssignedWarriors(controller.SelectedDestination).Archers);
        Input.Press(Key.W, down: true);
        Pass(2);
        Assert.Null(Focus.Selected);
        Input.Press(Key.W, down: false);
        Pass(2);
        Assert.Equal("ARCHER", Focus.Selected!.Name);
    }

    /// <summary>A player looks around with one hand and sends people with the other, who stayed at home until the view rested.</summary>
    [Theory]
    [InlineData(GamepadMap.A)]
    [InlineData(Key.Return)]
    public void Players_without_a_mouse_send_people_while_the_view_moves(Key send)
    {
        Tap(GamepadMap.RB);
        Tap(Key.Left);
        Steer(1);
        Pass(2);
        Tap(send);
        Steer(0);
        // This press comes in the frame in which the view has come to rest.
        Tap(send);
        Assert.Equal(2, controller.LocalVillage!.GetAssignedWarriors(controller.SelectedDestination).Builders);

        void Steer(int push)
        {
            if (send == Key.Return) Input.Press(Key.W, down: push > 0);
            else Input.SetAxis("Ulmar Move Y", push);
        }
    }

    [Fact]
    public void The_way_from_the_next_tower_leads_to_the_people_wherever_the_focus_was()
    {
        Focus.Selected = Button("Speed");
        Tap(GamepadMap.RB);
        Tap(Key.Right);
        Tap(Key.Right);
        Assert.Equal("ARCHER", Focus.Selected!.Name);
        Tap(GamepadMap.RB);
        Assert.Equal("ARCHER", Focus.Selected!.Name);
    }

    /// <summary>A player who sends people again and again would otherwise start anew before he has read why he lost.</summary>
    [Fact]
    public void A_press_that_was_meant_for_the_battle_does_not_leave_its_last_page()
    {
        GameOver page = new(Find.First<BattleInterface>()!.Hud!.Page, won: false);
        var presses = 0;
        page.Again.Clicked += () => presses++;
        Tap(GamepadMap.A);
        Pass(30);
        Tap(GamepadMap.A);
        Assert.Equal(0, presses);
        Pass(20);
        Tap(GamepadMap.A);
        Assert.Equal(1, presses);
    }

    /// <summary>If keys skipped what is too expensive, the same presses would lead elsewhere each time, and often to RECALL.</summary>
    [Fact]
    public void Keys_reach_a_card_that_is_still_too_expensive()
    {
        Tap(Key.Tab);
        Tap(Key.Left);
        var home = controller.LocalVillage!;
        home.Purse!.SetResources(0);
        Pass(1);
        foreach (var card in (string[])[.. WarriorRow.All.Skip(1).Select(static warrior => warrior.Caption), DefaultBuffs.Buffs[0].Name])
        {
            Tap(Key.Right);
            Assert.Equal(card, Focus.Selected!.Name);
            Tap(Key.Return);
        }
        Assert.Equal(0, home.GetAssignedWarriors(controller.SelectedDestination).Total);
    }

    /// <summary>Steering the view takes the focus off the cards, and would leave a player without a pointer no way to fire.</summary>
    [Fact]
    public void Keys_alone_aim_an_ability_and_use_it()
    {
        var artillery = Find.First<BattleInterface>()!.Hud!.Abilities[0];
        Focus.Selected = artillery.Press;
        Tap(GamepadMap.A);
        Input.Press(Key.W, down: true);
        Pass(2);
        Assert.True(artillery.IsAimed);
        Tap(GamepadMap.A);
        Input.Press(Key.W, down: false);
        Pass(10);
        Assert.Equal((false, false), (artillery.IsAimed, artillery.Press.Interactable));
    }

    /// <summary>
    /// After a camp is captured, new warriors set out from it until the player chooses the village. Keys that only pass the village on
    /// the way to the next tower must not count as choosing it.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Keys_select_the_village_only_if_the_player_stops_on_it(bool goesOn)
    {
        Game.Load("Shatoy");
        Pass(3);
        var home = Find.First<Commander>()!.LocalVillage!;
        MapRewardGameplayProbe.CaptureCamp(MapRewardGameplayProbe.Camps(Find.First<CameraMove>()!.Camera)[^1].Path);
        Pass(3);
        Input.Press(Key.LeftShift, down: true);
        Tap(Key.Tab);
        if (goesOn) Tap(Key.Tab);
        Input.Press(Key.LeftShift, down: false);
        Assert.False(home.IsWarriorSpawnPoint(home.RecallDestination));
        Pass(90);
        Assert.Equal(!goesOn, home.IsWarriorSpawnPoint(home.RecallDestination));
    }

    [Fact]
    public void Recruits_still_set_out_from_home_after_keys_have_passed_a_captured_camp()
    {
        Game.Load("Shatoy");
        Pass(3);
        var player = Find.First<Commander>()!;
        var home = player.LocalVillage!;
        MapRewardGameplayProbe.CaptureCamp(MapRewardGameplayProbe.Camps(Find.First<CameraMove>()!.Camera)[^1].Path);
        Pass(3);
        player.SelectEntity(home.Get<EntitySelectionTarget>());
        Pass(3);
        foreach (var _ in Find.All<DestinationSelectionTarget>())
        {
            Tap(Key.Tab);
            Assert.True(home.IsWarriorSpawnPoint(home.RecallDestination));
        }
    }

    /// <summary>A player may keep loot for the next boss. If this fails, it opens at every press, and he reaches no place behind it.</summary>
    [Fact]
    public void Keys_go_on_to_the_next_place_after_the_player_has_left_loot_where_it_lies()
    {
        Tap(Key.Tab);
        var nearest = controller.SelectedEntity!;
        SceneObject loot = new("Loot");
        loot.Transform.Position = nearest.Transform.Position + .1f * (nearest.Transform.Position - controller.LocalVillage!.Transform.Position);
        loot.Add<LootDrop>();
        var battle = Find.First<BattleInterface>()!;
        Tap(Key.Tab);
        Assert.Equal((true, nearest), (battle.IsAsking, controller.SelectedEntity));
        Tap(Key.Escape);
        Tap(Key.Tab);
        Assert.False(battle.IsAsking);
        Assert.NotEqual(nearest, controller.SelectedEntity);
    }

    [Fact]
    public void B_on_a_pad_clears_the_selection_before_it_asks_whether_to_leave()
    {
        Tap(GamepadMap.RB);
        Assert.NotNull(controller.SelectedEntity);
        Find.First<BattleInterface>()!.Hud!.Narration.Close.Click();
        Tap(GamepadMap.B);
        Assert.Null(controller.SelectedEntity);
        Assert.Null(Find.First<LeaveQuestion>());
        Tap(GamepadMap.B);
        Assert.NotNull(Find.First<LeaveQuestion>());
    }

    /// <summary>Players type their names with the land of the coming match behind the panel. If this fails, the letters move the view.</summary>
    [Fact]
    public void Letters_that_are_written_move_no_view()
    {
        Find.First<OpeningView>()!.Destroy();
        var before = (view.Transform.Position, view.ZoomLevel);
        Input.TakesText = true;
        Tap(Key.W);
        Tap(Key.E);
        Input.TakesText = false;
        Assert.Equal(before, (view.Transform.Position, view.ZoomLevel));
    }

    [Fact]
    public void A_pad_speeds_the_battle_up_while_A_is_held_and_pauses_it_with_Start()
    {
        Focus.Selected = Button("Speed");
        Input.Press(GamepadMap.A, down: true);
        Pass(30);
        Assert.Equal(4, Clock.Scale);
        Input.Press(GamepadMap.A, down: false);
        Pass(2);
        Assert.Equal(2, Clock.Scale);
        Tap(GamepadMap.A);
        Assert.Equal(1, Clock.Scale);
        foreach (var scale in (ReadOnlySpan<float>)[0, 1])
        {
            Tap(GamepadMap.Start);
            Assert.Equal(scale, Clock.Scale);
        }
    }
}
