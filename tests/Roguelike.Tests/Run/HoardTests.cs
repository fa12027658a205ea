using System.Numerics;
using Engine;
using Engine.Numerics;
using Roguelike.Abilities;
using Roguelike.Boons;
using Roguelike.Developer;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Tests.Fights;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Run;

public sealed class HoardTests
{
    /// <summary>It stands in the middle of most fights, and everybody ran through it.</summary>
    [Fact]
    public void A_hoard_is_solid()
    {
        using Field field = new();
        HoardTemplates.Chest.Spawn(field.Home + new Vector3(0, 0, 5), Quaternion.Identity);
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(3);
        Assert.InRange(Ground.Distance(field.Home, field.Hero.Transform.Position), 3, 4.5f);
    }

    /// <summary>It stopped a hero in the air, and he hung there until his leap was over.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(10.5f)]
    public void A_hero_leaps_over_a_hoard(float metresAhead)
    {
        using Field field = new();
        var hoard = HoardTemplates.Chest.Spawn(field.Home + new Vector3(0, 0, metresAhead), Quaternion.Identity).Transform;
        field.Hero.Add<MountainLeapAbility>();
        PlayerCommands leap = default;
        leap.PressAbility(0);
        field.Buttons.Press(leap);
        field.Pass(1.5f);
        Assert.InRange(Ground.Distance(field.Home, field.Hero.Transform.Position), 10.9f, 14);
        Assert.InRange(Ground.Distance(hoard.Position, field.Hero.Transform.Position), .95f, 14);
    }

    /// <summary>A thrall ran against a flat side for up to 6 s when his target stood right behind it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(90)]
    public void A_thrall_who_touches_a_hoard_gets_around_it(float turn)
    {
        using Field field = new();
        var at = field.Home + new Vector3(0, 0, 1);
        HoardTemplates.Chest.Spawn(at, Rotations.About(Vector3.UnitY, turn));
        var thrall = FighterTemplates.Thrall.Spawn(at + new Vector3(.1f, 0, 1), Rotations.Look(-Vector3.UnitZ)).Get<ThrallWarrior>()!;
        Assert.InRange(field.Until(() => thrall.IsWindingUp), 0, 2);
    }

    /// <summary>Great bosses jump to places where a hoard may stand, and were lifted onto it.</summary>
    [Fact]
    public void A_giant_who_lands_in_a_hoard_stays_on_the_ground()
    {
        using Field field = new();
        var giant = field.Giant(new(0, 0, 8));
        HoardTemplates.Chest.Spawn(giant.Transform.Position + new Vector3(.1f, 0, 0), Quaternion.Identity);
        for (var frame = 0; frame < 60; frame++)
        {
            Game.Step();
            Assert.InRange(giant.Transform.Position.Y, -.1f, .1f);
        }
    }

    [Fact]
    public void A_hoard_behind_a_hero_leaves_the_view_as_it_is_and_blood_on_the_ground()
    {
        using Field field = new();
        var at = field.Home - new Vector3(0, 0, 4.5f);
        HoardTemplates.Chest.Spawn(at, Quaternion.Identity);
        var camera = new SceneObject("View").Add<ThirdPersonCamera>();
        camera.SetTarget(field.Hero);
        field.Hero.ApplyLookDelta(0, -90);
        field.Pass(1);
        Assert.Equal(ThirdPersonCamera.UsualDistance, Vector3.Distance(camera.Transform.Position, field.Home + new Vector3(0, 1.5f, 0)), .01f);
        Assert.True(BloodSplats.FindGround(at, out var ground, out _));
        Assert.Equal(0, ground.Y, .01f);
    }

    [Fact]
    public void A_hero_who_has_every_boon_is_told_so_before_the_way_opens()
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        var hero = Valley.Run.Hero!;
        var inventory = BoonInventory.For(hero.Owner);
        foreach (var boon in BoonCatalog.All)
            for (var i = 0; i < boon.MaxStacks; i++) inventory.Record(boon);
        List<string> told = [];
        NewsFeed.Announced += Hear;
        var hoard = Valley.Run.Waves!.ChestTemplate!.Spawn(hero.Transform.Position, Quaternion.Identity).Get<RewardChest>()!;
        hoard.Unseal();
        Valley.Pass(60);
        Assert.Equal((true, false), (told.Contains("You have every upgrade already!"), hoard.Claimed));
        Valley.Pass(120);
        Assert.True(hoard.Claimed);
        NewsFeed.Announced -= Hear;

        void Hear(News news)
        {
            if (news is News.Line line) told.Add(line.Text);
        }
    }

    /// <summary>A hero who burned to death on his way to the hoard once opened it, and its cards lay over the page at the end of the run.</summary>
    [Fact]
    public void A_hero_who_falls_at_a_hoard_doesnt_open_it()
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        var hero = Valley.Run.Hero!;
        var hoard = Valley.Run.Waves!.ChestTemplate!.Spawn(hero.Transform.Position, Quaternion.Identity).Get<RewardChest>()!;
        hoard.Unseal();
        hero.Health!.SetCurrentAndMaxHealth(0, hero.Health.MaxHealth);
        Valley.Pass(30);
        Assert.Equal((true, false), (Valley.Run.IsGameOver, hoard.IsOpened));
    }

    /// <summary>A gift of valor makes the first hoard of a run a rare one.</summary>
    [Fact]
    public void Only_the_first_hoard_is_sure_to_hold_rare_boons()
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        var hero = Valley.Run.Hero!;
        hero.Stats.RareFirstHoard = true;
        List<BoonRarity[]> offers = [];
        RewardChest.OnChoicesOffered += Note;
        for (var i = 0; i < 12; i++)
        {
            var hoard = Valley.Run.Waves!.ChestTemplate!.Spawn(hero.Transform.Position, Quaternion.Identity).Get<RewardChest>()!;
            hoard.Unseal();
            for (var frame = 0; frame < 300 && offers.Count <= i; frame++) Valley.Pass(1);
            hoard.ChooseForAll();
            hoard.Owner.Destroy();
            Valley.Pass(2);
        }
        RewardChest.OnChoicesOffered -= Note;
        Assert.Equal(12, offers.Count);
        Assert.All(offers[0], static rarity => Assert.True(rarity >= BoonRarity.Rare));
        Assert.Contains(offers[1..].SelectMany(static rarities => rarities), static rarity => rarity == BoonRarity.Common);

        void Note(IReadOnlyList<RewardChoice> cards, Action<int> choose) => offers.Add([.. cards.Select(static card => card.Rarity)]);
    }

    [Theory]
    [InlineData(15, false)]
    [InlineData(16, true)]
    public void A_golden_hoard_waits_at_the_end_of_the_map(int wave, bool golden)
    {
        using Valley valley = new();
        DeveloperSettings.Wave.Set($"{wave}");
        Valley.Run.StartRun();
        for (var frame = 0; frame < 600 && Find.First<RewardChest>() == null; frame++) Valley.Pass(1);
        DeveloperSettings.Wave.Set(null);
        Assert.Equal(golden, Find.First<RewardChest>()!.Kind == HoardKind.Golden);
    }
}
