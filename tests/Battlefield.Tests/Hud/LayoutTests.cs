using System.Numerics;
using Battlefield.Hud;

namespace Battlefield.Tests.Hud;

public sealed class LayoutTests
{
    [Theory]
    [InlineData(2400, 1080, true, 344)]
    [InlineData(1920, 1080, true, 344)]
    [InlineData(1600, 1400, true, 528)]
    [InlineData(1600, 1400, false, 344)]
    [InlineData(1080, 2400, true, 706)]
    [InlineData(1080, 2400, false, 320)]
    [InlineData(1080, 1500, true, 514)]
    [InlineData(1080, 1080, false, 344)]
    public void The_dock_is_as_high_as_its_content(int width, int height, bool isShopOpen, float high) =>
        Assert.Equal(high, CommandDockLayout.Height(width, height, isShopOpen));

    [Theory]
    [InlineData(2400, 1080, 0)]
    [InlineData(1600, 1400, 72)]
    [InlineData(1080, 1080, 72)]
    [InlineData(1080, 1920, 0)]
    public void Only_landscape_screens_without_room_for_one_row_lift_the_interface(int width, int height, float lift) =>
        Assert.Equal(lift, CommandDockLayout.BottomInset(width, height));

    [Theory]
    [InlineData(1536, 32)]
    [InlineData(3413, 338.5f)]
    public void Content_is_never_spread_wider_than_2800(float page, float inset) => Assert.Equal(inset, CommandDockLayout.SideInset(page));

    /// <summary>A mark of 88 pixels that stays 48 pixels away from the dock and the screen's edge. A z below 0 lies behind the camera.</summary>
    [Theory]
    [InlineData("follows the tower's height on a side", 1920, 1080, -500, 700, 1, 92, 700)]
    [InlineData("stands on the other side for what lies behind", 1920, 1080, 2500, 300, -1, 92, 780)]
    [InlineData("keeps to the thumb's reach on an upright screen", 1080, 2340, -900, 2300, 1, 92, 1404)]
    [InlineData("keeps to the thumb's reach above the dock as well", 1080, 2340, -900, 200, 1, 92, 1146.6f)]
    [InlineData("stands above the dock", 1920, 1080, -500, 100, 1, 92, 392)]
    [InlineData("gives way to a plate by going aside along the top", 1920, 1080, 1700, 4000, 1, 1436, 988)]
    [InlineData("gives way to a plate by going down a side", 1920, 1080, 4000, 1000, 1, 1828, 836)]
    [InlineData("stands below plates that fill the whole top", 1080, 2340, 540, 4000, 1, 540, 2136)]
    public void A_mark_at_the_edge(string does, int width, int height, float x, float y, float z, float wantedX, float wantedY)
    {
        const float dockTop = 300;
        ReadOnlySpan<(Vector2, Vector2)> buttons = width > height
            ? [(new(1500, 900), new(1900, 1060))]
            : [(new(28, 2200), new(640, 2312)), (new(660, 2200), new(1052, 2312))];
        var at = AttentionPlace.Find(new(x, y, z), new(width, height), new(0, 0, width, height), new(44), 48, buttons, dockTop);
        Assert.True(Vector2.Distance(at, new(wantedX, wantedY)) < .01f, $"It {does}, but stands at {at}.");
    }
}
