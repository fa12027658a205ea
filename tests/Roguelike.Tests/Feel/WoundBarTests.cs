using System.Numerics;
using Engine;
using Engine.Graphics;
using Roguelike.Feel;
using Roguelike.Foes;
using Varrow.EngineRuntime;
using Varrow.Interface;

namespace Roguelike.Tests.Feel;

public sealed class WoundBarTests : FeelScene
{
    [Fact]
    public void A_great_bosss_name_is_read_whole_from_near_and_no_bigger_than_from_afar()
    {
        var boss = Body(CombatTeam.Enemy).Owner;
        boss.Transform.LocalScale = new(3);
        WoundBar.AddTo(boss);
        WoundBar.MakeBossBar(boss, UltimateBoss.All[0]);
        var view = new SceneObject("View") { Tag = Camera.MainTag }.Add<Camera>();
        var (low, high) = From(new(0, 4, -25));
        var far = high - low;
        foreach (var near in new Vector3[] { new(0, 4, -12), new(0, 4, -6), new(5, 4, -7), new(-5, 3, -7) })
        {
            (low, high) = From(near);
            Assert.Equal(far.X, high.X - low.X, .01f);
            Assert.InRange(low.X, -.01f, 1);
            Assert.InRange(high.X, 0, 1.01f);
            Assert.InRange(high.Y, .5f, .87f);
        }

        (Vector3 Low, Vector3 High) From(Vector3 eye)
        {
            view.Transform.Position = eye;
            Pass(.02f);
            var name = Find.All<PopupText>()[0];
            var (half, place) = (new Vector3(name.Size / 2, 0), name.Transform.ToWorld);
            return (view.WorldToViewport(Vector3.Transform(-half, place)), view.WorldToViewport(Vector3.Transform(half, place)));
        }
    }

    [Fact]
    public void A_great_bosss_name_follows_the_language_that_a_player_chooses_in_a_pause()
    {
        var boss = Body(CombatTeam.Enemy).Owner;
        WoundBar.AddTo(boss);
        WoundBar.MakeBossBar(boss, UltimateBoss.Pkharmat);
        Pass(.02f);
        UiLocalization.Select(UiLanguage.Russian);
        var shown = Find.All<PopupText>().Select(static line => line.Text).Distinct().ToArray();
        boss.DestroyNow();
        UiLocalization.Select(UiLanguage.English);
        Assert.Equal(["Кузнец Пхармат"], shown);
    }

    /// <summary>The serpent raises his head as high as his bar, which hid his face.</summary>
    [Theory]
    [InlineData(0, -25)]
    [InlineData(0, -14)]
    [InlineData(0, -9)]
    [InlineData(3, -9)]
    public void A_great_bosss_name_and_bar_can_stay_beside_the_head_that_he_raises(float eye, float away)
    {
        var boss = Body(CombatTeam.Enemy).Owner;
        boss.Transform.LocalScale = new(3);
        WoundBar.AddTo(boss);
        WoundBar.MakeBossBar(boss, UltimateBoss.Sarmak, besideHead: true);
        var view = new SceneObject("View") { Tag = Camera.MainTag }.Add<Camera>();
        view.Transform.Position = new(eye, 4, away);
        Pass(.02f);
        var name = Find.All<PopupText>()[0];
        var reach = view.Transform.Right * name.Size.X / 2 * name.Transform.Scale.X;
        var (low, high) = (view.WorldToViewport(name.Transform.Position - reach).X, view.WorldToViewport(name.Transform.Position + reach).X);
        Assert.InRange(low, 0, 1);
        Assert.InRange(high, 0, view.WorldToViewport(boss.Transform.Position - view.Transform.Right).X);
    }

    /// <summary>The bar of a warlord who stood near was behind the plate that counts his wave.</summary>
    [Fact]
    public void The_bar_of_a_giant_who_stands_near_stays_below_the_head_up_display()
    {
        var giant = Body(CombatTeam.Enemy).Owner;
        giant.Transform.LocalScale = new(2.6f);
        WoundBar.AddTo(giant);
        giant.Get<DamageReceiverComponent>()!.ApplyDamage(new(1));
        var view = new SceneObject("View") { Tag = Camera.MainTag }.Add<Camera>();
        foreach (var away in new[] { -5f, -9, -20 })
        {
            view.Transform.Position = new(0, 3, away);
            Pass(.02f);
            var frame = Find.All<SpriteRenderer>().MaxBy(static strip => strip.Transform.Scale.X)!;
            Assert.True(frame.Owner.Active);
            Assert.InRange(view.WorldToViewport(frame.Transform.Position).Y, .5f, .86f);
        }
    }

    /// <summary>A great boss fought on for seconds under a bar that looked empty.</summary>
    [Fact]
    public void The_bar_of_a_foe_with_his_last_wound_to_go_is_not_empty()
    {
        var foe = Body(CombatTeam.Enemy).Owner;
        WoundBar.AddTo(foe);
        new SceneObject("View") { Tag = Camera.MainTag }.Add<Camera>().Transform.Position = new(0, 3, -12);
        var health = foe.Get<HealthComponent>()!;
        foe.Get<DamageReceiverComponent>()!.ApplyDamage(new(health.MaxHealth * .999f));
        Pass(.02f);
        var strips = Find.All<SpriteRenderer>().Select(static strip => strip.Transform.Scale.X).Order().ToArray();
        Assert.InRange(strips[0] / strips[^1], .02f, .05f);
    }

    /// <summary>The bar of the foe whom the hero fights blinked as they moved.</summary>
    [Theory]
    [InlineData(8, 0)]
    [InlineData(8.75f, .5f)]
    [InlineData(9, 1)]
    public void A_bar_fades_while_the_camera_comes_near(float distance, float opacity)
    {
        var foe = Body(CombatTeam.Enemy).Owner;
        var bar = WoundBar.AddTo(foe);
        foe.Get<DamageReceiverComponent>()!.ApplyDamage(new(1));
        new SceneObject("View") { Tag = Camera.MainTag }.Add<Camera>().Transform.Position = bar.Transform.Position - new Vector3(0, 0, distance);
        Pass(.02f);
        Assert.Equal(opacity, Find.All<SpriteRenderer>().Max(static strip => strip.Enabled ? strip.Colour.A : 0), .01f);
    }
}
