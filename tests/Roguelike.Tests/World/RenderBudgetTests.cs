using Engine;
using Engine.Graphics;
using Roguelike.Developer;
using Roguelike.World;

namespace Roguelike.Tests.World;

public sealed class RenderBudgetTests : BudgetScene
{
    [Theory]
    [InlineData(-3, 0, 1, 4, 60, true, true, 1000)]
    [InlineData(1, 1, .85f, 4, 60, true, true, 26)]
    [InlineData(2, 2, .75f, 1, 30, true, false, 21)]
    [InlineData(7, 3, .75f, 1, 30, false, false, 12)]
    public void Each_lower_quality_level_draws_less(
        int asked, int level, float scale, int cascades, float distance, bool effects, bool plantShadows, float plantReach)
    {
        RenderBudget.SetLevel(asked, "test");
        Game.Step();
        var now = RenderSettings.Quality;
        Assert.Equal((level, scale, cascades, distance), (RenderBudget.Level, now.Scale, now.Cascades, now.ShadowDistance));
        Assert.Equal((effects, plantShadows, plantReach), (now.Effects, now.PlantShadows, now.PlantReach));
    }

    [Fact]
    public void The_highest_quality_level_renders_at_full_resolution()
    {
        RenderBudget.SetLevel(3, "test");
        Game.Step();
        RenderBudget.SetLevel(0, "test");
        Game.Step();
        Assert.Equal(1, RenderSettings.Quality.Scale);
    }

    [Theory]
    [InlineData("l2", 2)]
    [InlineData("l7", 3)]
    [InlineData("2", 1)]
    [InlineData("l12", 1)]
    public void A_developer_setting_fixes_the_quality_level(string knob, int level)
    {
        GraphicsSetting.Choice = (int)GraphicsChoice.Auto;
        RenderBudget.SetLevel(1, "test");
        DeveloperSettings.Tier.Set(knob);
        RenderBudget.Apply();
        Assert.Equal(level, RenderBudget.Level);
    }

    [Fact]
    public void Frame_times_are_watched_only_with_automatic_quality()
    {
        RenderBudget.UseChoice((int)GraphicsChoice.Auto);
        Assert.NotNull(Eye.Get<QualityGovernor>());
        RenderBudget.UseChoice((int)GraphicsChoice.Low);
        Game.Step();
        Assert.Null(Eye.Get<QualityGovernor>());
        Assert.Equal(3, RenderBudget.Level);
        RenderBudget.UseChoice((int)GraphicsChoice.Auto);
        Assert.Equal(3, RenderBudget.Level);
    }
}
