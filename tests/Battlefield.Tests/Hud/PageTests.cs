using Battlefield.Economy;
using Battlefield.Hud;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Harness.Capture;
using Varrow.Interface;

namespace Battlefield.Tests.Hud;

/// <summary>Every state of a battle's interface on screens of every shape: nothing is cut, covered or written over something else.</summary>
public sealed class PageTests : IDisposable
{
    private static readonly BuffOffer[] Offers =
    [
        .. DefaultBuffs.Buffs.Select(static (buff, i) => new BuffOffer(buff.Name, i % 3 == 0 ? 999_999 : buff.BaseCost, i % 4 != 1, i % 5 / 5f)),
    ];

    private static readonly string[] Notices =
    [
        "The more are out there, the dearer the next", "A builder fell on the road. Send swords too",
        "Drag the land under the ring, then press again", "WESTERN FLANK DORMANT · 12/12",
    ];

    public static TheoryData<int, int, UiLanguage> Screens => new(
        from size in new[] { (1920, 1080), (2400, 1080), (1080, 1920), (1080, 2340), (1600, 1400) }
        from language in new[] { UiLanguage.English, UiLanguage.Russian }
        select (size.Item1, size.Item2, language));

    public PageTests() => _ = new Field();

    public void Dispose()
    {
        Screen.Resize(1920, 1080);
        UiLocalization.Select(UiLanguage.English);
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void Nothing_is_cut_or_covered(int width, int height, UiLanguage language)
    {
        Screen.Resize(width, height);
        UiLocalization.Select(language);
        BattleHud hud = new();
        foreach (var isShopOpen in (ReadOnlySpan<bool>)[false, true])
        {
            hud.TrayOpen = isShopOpen;
            Show(hud);
            Judge(hud, $"shop open: {isShopOpen}");
        }
        foreach (var notice in Notices)
        {
            hud.Tell(notice);
            Judge(hud, notice);
        }
        RewardChoice choice = new(hud.Page);
        choice.Show([
            "<color=#0000FF>Rare Damage Boost</color>\nDuration: 240s\nDamage: x9.00",
            "<color=#00FF00>Uncommon Attack Speed Boost</color>\nDuration: 120s\nAtk Speed: x2.80",
            "<color=#FFEB04>Legendary Tower Mastery</color>\nDuration: 960s\nTower Dmg: x12.00\nTower Range: +20% (total cap +25%)\n"
                + "Tower Atk Spd: x11.00",
        ]);
        choice.Lay(width < height);
        Judge(hud, "loot");
        choice.Close();
        var question = LeaveQuestion.Ask(hud.Page, pauses: true, static () => { });
        Judge(hud, "question");
        question.Close();
        Game.Step();
        new GameOver(hud.Page, won: true).Present(23, (86, 1412.5f), (3, 11));
        Judge(hud, "end");
    }

    private static void Show(BattleHud hud)
    {
        hud.Status.Present(1240, 1500, 0, 17, 23, night: true);
        hud.Buttons.Present(4, muted: true);
        hud.Recruits.Present(5, [new(660), new(999_999, Affordable: false), new(6400, Available: false)]);
        hud.Recruits.Chest.Present(999_999, 1_250);
        hud.Shop.Present(Offers);
        hud.Running.Present([
            new("Tower Damage Boost", "TDMG +50%", 42, 60, 2), new("Attack Speed Boost", "ATK +40%", 3700, 4000),
            new("Stone Skin", "SPD -20%\nATK -10%  +2", 9.4f, 960),
        ]);
        hud.Abilities[0].Present(new(Ready: true, Selected: true));
        hud.Abilities[1].Present(new(Ready: false, Cooldown: .62f, Seconds: 28));
        hud.Lay(Screen.Width, Screen.Height);
        hud.Tell("First tap the tower or camp they should go to");
    }

    private static void Judge(BattleHud hud, string state)
    {
        for (var i = 0; i < 40; i++) Game.Step();
        var cut = hud.Page.Owner.GetAllInChildren<Label>().Where(static label => label.Text.Length > 0 && label.Laid.Overflows);
        Assert.Empty(TextFlaws.Find(hud.Page).Concat(cut.Select(label => $"{state}, shortened: {label.Transform.Parent!.Name} \"{label.Text}\"")));
    }
}
