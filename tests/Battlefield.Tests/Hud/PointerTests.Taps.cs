using System.Numerics;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Battlefield.View;
using Content.Strongholds.Towers;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Harness.Replay;
using Varrow.Interface;

namespace Battlefield.Tests.Hud;

// What a tap on the land selects.
public sealed partial class PointerTests
{
    [Fact]
    public void A_finger_that_rested_on_the_land_takes_no_choice_away()
    {
        var tower = Find.First<Tower>()!.Get<EntitySelectionTarget>()!;
        foreach (var (frames, kept) in (ReadOnlySpan<(int, bool)>)[(60, true), (2, false)])
        {
            controller.SelectEntity(tower);
            Touch(1, Free);
            Pass(frames);
            Lift(1, Free);
            Assert.Equal(kept ? tower : null, controller.SelectedEntity);
        }
    }

    /// <summary>The second tap once reached the land behind the page. The next people then had nowhere to go.</summary>
    [Fact]
    public void A_double_tap_on_a_gift_takes_no_choice_away()
    {
        Find.First<OpeningView>()!.Destroy();
        var tower = Find.First<Tower>()!.Get<EntitySelectionTarget>()!;
        controller.SelectEntity(tower);
        new SceneObject("Loot").Add<LootDrop>().Open();
        Pass(60);
        var gift = Engine.Canvas.Button.All.First(static button => button.Name == "Reward");
        var (low, high) = gift.Get<Box>()!.OnScreen();
        foreach (var isOpen in (ReadOnlySpan<bool>)[true, false])
        {
            Assert.Equal(isOpen, gift != null && gift.IsUsable);
            Touch(1, (low + high) / 2);
            Lift(1, (low + high) / 2);
        }
        Assert.Equal(tower, controller.SelectedEntity);
    }

    /// <summary>The second tap on "Help" closed the narrator's page again, and that on its cross reached the land behind it.</summary>
    [Fact]
    public void A_double_tap_opens_or_closes_the_narrators_page_and_takes_no_choice_away()
    {
        var hud = Find.First<BattleInterface>()!.Hud!;
        Frames.Until(() => hud.Narration.Box.Owner.Active);
        var tower = Find.First<Tower>()!.Get<EntitySelectionTarget>()!;
        controller.SelectEntity(tower);
        Pass(60);
        foreach (var (button, isOpen) in (ReadOnlySpan<(Button, bool)>)[(hud.Narration.Close, false), (hud.Help, true)])
        {
            var (low, high) = button.Get<Box>()!.OnScreen();
            for (var tap = 0; tap < 2; tap++)
            {
                Touch(1, (low + high) / 2);
                Lift(1, (low + high) / 2);
            }
            Pass(60);
            Assert.Equal((isOpen, tower), (hud.Narration.Box.Owner.ActiveSelf, controller.SelectedEntity));
        }
    }

    /// <summary>The other thumb's last tap was taken for the one that had closed the page, so up to three of its next taps were lost.</summary>
    [Fact]
    public void One_thumb_goes_on_sending_people_while_the_other_closes_the_narrators_page()
    {
        var hud = Find.First<BattleInterface>()!.Hud!;
        Frames.Until(() => hud.Narration.Box.Owner.Active);
        var (home, tower) = (controller.LocalVillage!, Find.First<Tower>()!.Get<EntitySelectionTarget>()!);
        home.Purse!.SetResources(10_000);
        controller.SelectEntity(tower);
        Pass(60);
        var (cross, card) = (MiddleOf(hud.Narration.Close), MiddleOf(hud.Recruits.Roles[0].Press));
        Touch(1, cross);
        Send();
        Lift(1, cross);
        Assert.False(hud.Narration.Box.Owner.ActiveSelf);
        Pass(1);
        for (var i = 0; i < 3; i++) Send();
        Assert.Equal(4, home.GetAssignedWarriors(controller.SelectedDestination).Builders);
        // The second half of a double tap on the cross still doesn't reach the land behind it.
        Touch(1, cross);
        Lift(1, cross);
        Assert.Equal(tower, controller.SelectedEntity);

        void Send()
        {
            Touch(2, card);
            Lift(2, card);
        }

        static Vector2 MiddleOf(Button button)
        {
            var (low, high) = button.Get<Box>()!.OnScreen();
            return (low + high) / 2;
        }
    }

    [Fact]
    public void A_ruin_behind_the_village_is_hit_over_its_roofs()
    {
        Game.Load("ItumKali");
        Pass(3);
        var (eye, hand) = (Find.First<CameraMove>()!, Find.First<Commander>()!);
        Find.First<OpeningView>()!.Destroy();
        var home = hand.LocalVillage!.Transform.Position;
        var ruin = Find.All<Tower>().MinBy(tower => Vector3.Distance(tower.Transform.Position, home))!;
        eye.FocusOn(home);
        foreach (var aside in (ReadOnlySpan<float>)[-3, 0, 3])
        {
            hand.ClearSelection();
            var spot = eye.Camera.WorldToScreen(ruin.Transform.Position + new Vector3(aside, 0, 0));
            hand.Click(new(spot.X, spot.Y));
            Assert.Equal(ruin.Get<EntitySelectionTarget>(), hand.SelectedEntity);
        }
    }

    /// <summary>
    /// The places are metres from the stronghold to the east, up and north. The first lies outside its tap area, the others in that of a
    /// ruin.
    /// </summary>
    [Theory]
    [InlineData("Village", 8.8f, 2.8f, -7)]
    [InlineData("Village", -10.7f, 3.6f, 9.2f)]
    [InlineData("Camp middle", 1.4f, 2.7f, -4.5f)]
    public void A_tap_selects_the_stronghold_whose_walls_are_seen_there(string name, float east, float up, float north)
    {
        Screen.Resize(1080, 2340);
        Game.Load("ItumKali");
        Pass(3);
        var (eye, hand, stronghold) = (Find.First<CameraMove>()!, Find.First<Commander>()!, Find.Named(name)!);
        Find.First<OpeningView>()!.Destroy();
        eye.ZoomBy(eye.ZoomLevel - 20);
        eye.FocusOn(stronghold.Transform.Position - 20 * Vector3.UnitZ);
        var spot = eye.Camera.WorldToScreen(stronghold.Transform.Position + new Vector3(east, up, north));
        hand.Click(new(spot.X, spot.Y));
        Assert.Equal(stronghold.Get<EntitySelectionTarget>(), hand.SelectedEntity);
    }

    [Theory]
    [InlineData(8, true)]
    [InlineData(11, false)]
    public void A_tap_selects_a_ruin_within_its_ring_but_not_beyond(float aside, bool isMeant)
    {
        var tower = Find.First<Tower>()!;
        view.FocusOn(tower.Transform.Position + new Vector3(0, 0, 8));
        var spot = view.Camera.WorldToScreen(tower.Transform.Position + new Vector3(aside, 0, 0));
        Touch(1, new(spot.X, spot.Y));
        Lift(1, new(spot.X, spot.Y));
        Assert.Equal(isMeant ? tower.Get<EntitySelectionTarget>() : null, controller.SelectedEntity);
    }

    /// <summary>A boss's chests lie 2 m around his place, and a finger often meets the ground between them.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void A_tap_within_the_light_around_loot_opens_it(float aside, bool isMeant)
    {
        var ground = (controller.LocalVillage!.Transform.Position + Find.First<EnemyCamp>()!.Transform.Position) / 2;
        view.FocusOn(ground);
        SceneObject loot = new("Loot");
        loot.Transform.Position = ground;
        loot.Add<LootDrop>();
        var offers = 0;
        Find.First<LootOpener>()!.RewardOffered += _ => offers++;
        var spot = view.Camera.WorldToScreen(ground + aside * Vector3.UnitX);
        controller.Click(new(spot.X, spot.Y));
        Assert.Equal(isMeant ? 1 : 0, offers);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Of_two_things_behind_each_other_a_tap_selects_the_one_in_front(bool isFrontBuiltFirst)
    {
        var ground = (controller.LocalVillage!.Transform.Position + Find.First<EnemyCamp>()!.Transform.Position) / 2;
        view.FocusOn(ground);
        var away = Vector3.Normalize(view.Camera.ScreenToRay(Screen.Size / 2).Direction with { Y = 0 });
        EntitySelectionTarget[] made = [Build(isFrontBuiltFirst ? 0 : 3), Build(isFrontBuiltFirst ? 3 : 0)];
        var spot = view.Camera.WorldToScreen(ground + 3 * Vector3.UnitY);
        controller.Click(new(spot.X, spot.Y));
        Assert.Equal(made[isFrontBuiltFirst ? 0 : 1], controller.SelectedEntity);

        EntitySelectionTarget Build(float behind)
        {
            var target = new SceneObject($"{behind} m behind").Add<EntitySelectionTarget>();
            target.Transform.Position = ground + behind * away;
            target.EnsureSelectionHitTarget(new(0, 6, 0), radius: 2, height: 12);
            return target;
        }
    }

    [Theory]
    [InlineData(4, 0)]
    [InlineData(8, 12)]
    public void A_tap_where_two_rings_overlap_selects_the_nearer_place(float tapped, float selected)
    {
        var ground = (controller.LocalVillage!.Transform.Position + Find.First<EnemyCamp>()!.Transform.Position) / 2;
        view.FocusOn(ground);
        var places = new[] { 0f, 12 }.ToDictionary(
            static east => east, east => DestinationSelectionTarget.Ensure(Field.Destination(ground + east * Vector3.UnitX)).SelectionTarget);
        var spot = view.Camera.WorldToScreen(ground + tapped * Vector3.UnitX);
        controller.Click(new(spot.X, spot.Y));
        Assert.Equal(places[selected], controller.SelectedEntity);
    }

    [Fact]
    public void A_tower_can_be_selected_by_its_roof_until_it_falls()
    {
        Game.Load("Shatoy");
        Pass(3);
        var (eye, hand) = (Find.First<CameraMove>()!, Find.First<Commander>()!);
        Find.First<OpeningView>()!.Destroy();
        var tower = Find.First<Tower>()!;
        eye.FocusOn(tower.Transform.Position);
        foreach (var (level, isThere) in (ReadOnlySpan<(int, bool)>)[(0, false), (5, true), (0, false)])
        {
            tower.Level.SetLevel(level);
            // The walls take a second to rise.
            Pass(70);
            hand.ClearSelection();
            var roof = eye.Camera.WorldToScreen(tower.Transform.Position + new Vector3(0, 19, 0));
            hand.Click(new(roof.X, roof.Y));
            Assert.Equal(isThere ? tower.Get<EntitySelectionTarget>() : null, hand.SelectedEntity);
        }
    }

    /// <summary>Trebuchets reach out over the walls of a high tower.</summary>
    [Fact]
    public void A_tower_can_be_selected_by_every_part_of_its_weapons()
    {
        Game.Load("NohchKeloy");
        Pass(3);
        var (eye, hand) = (Find.First<CameraMove>()!, Find.First<Commander>()!);
        Find.First<OpeningView>()!.Destroy();
        var tower = Find.First<Tower>()!;
        tower.Level.SetLevel(5);
        Pass(70);
        eye.FocusOn(tower.Transform.Position);
        foreach (var part in tower.Get<TowerLook>()!.Weapons.SelectMany(static weapon => weapon.Owner.GetAllInChildren<MeshRenderer>()))
        foreach (var triangle in part.Mesh!.Parts.SelectMany(static corners => corners.Chunk(3)))
        {
            hand.ClearSelection();
            var middle = triangle.Aggregate(Vector3.Zero, (sum, corner) => sum + part.Mesh.Positions[corner] / 3);
            var spot = eye.Camera.WorldToScreen(part.Transform.PointToWorld(middle));
            hand.Click(new(spot.X, spot.Y));
            Assert.Equal(tower.Get<EntitySelectionTarget>(), hand.SelectedEntity);
        }
    }

    /// <summary>On both sides of the roof the camp's yard is seen. If this fails, people go to the tower in front of it.</summary>
    [Theory]
    [InlineData(-6)]
    [InlineData(6)]
    public void A_tap_beside_the_roof_of_a_tower_selects_the_camp_behind_it(float aside)
    {
        Game.Load("ItumKali");
        Pass(3);
        var (eye, hand, camp) = (Find.First<CameraMove>()!, Find.First<Commander>()!, Find.Named("Camp middle")!);
        Find.First<OpeningView>()!.Destroy();
        var tower = Find.All<Tower>().MinBy(tower => Vector3.Distance(tower.Transform.Position, camp.Transform.Position))!;
        tower.Level.SetLevel(5);
        Pass(70);
        eye.FocusOn(tower.Transform.Position);
        var yard = eye.Camera.WorldToScreen(camp.Transform.Position + new Vector3(aside, 0, -2));
        hand.Click(new(yard.X, yard.Y));
        Assert.Equal(camp.Get<EntitySelectionTarget>(), hand.SelectedEntity);
    }

    /// <summary>If this fails, builders go to the tower that was selected before.</summary>
    [Fact]
    public void A_tower_that_is_seen_above_the_cards_can_be_selected_there()
    {
        Screen.Resize(1280, 720);
        Find.First<OpeningView>()!.Destroy();
        Pass(2);
        controller.SelectEntity(Find.First<Village>()!.Get<EntitySelectionTarget>());
        var tower = Find.First<Tower>()!;
        view.FocusOn(tower.Transform.Position);
        Vector2 place = new(640, Button("Damage Boost").Get<Box>()!.OnScreen().High.Y + 10);
        view.FocusOn(view.FocusFor(tower.Transform.Position, place / Screen.Size));
        Pass(2);
        Touch(1, place);
        Lift(1, place);
        Assert.Equal(tower.Get<EntitySelectionTarget>(), controller.SelectedEntity);
    }
}
