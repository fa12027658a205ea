using Battlefield.Strongholds;
using Battlefield.View;

namespace Battlefield.Hud;

/// <summary>Shows the mutation of a boss above his head, and what it means for his enemies.</summary>
[OnlyOne]
[Order(111)]
[Requires(typeof(Boss))]
public sealed class BossTitle : Component
{
    /// <summary>Drawing order of the title: under the interface, and over a tower's numbers if there is no room above them.</summary>
    private const int BelowTheHud = -10;

    private const float HeightAboveFeet = 4.2f;

    private static readonly Vector2 Size = new(350, 80);

    private CanvasRoot page = null!;
    private Box card = null!;
    private Label title = null!, meaning = null!;
    private BossMutationKind? shown;

    // A boss who appears in the middle of a frame is drawn before his own first frame begins, so the title must exist by then.
    protected override void OnCreate()
    {
        page = new SceneObject("Boss title").Add<CanvasRoot>();
        page.Order = BelowTheHud;
        card = page.Box.Group("Card");
        card.Image("Ground", StoneBronzeUiTheme.Skin.Sprite("glowSoft"), new(.05f, .045f, .035f, .85f)).Box.Fill(new(-30, -14), new(-30, -14));
        title = card.Label("Title", "", TextRole.World, 20, Colour.White);
        title.OneLine(18).Box.Row(0, 27);
        meaning = card.Label("Meaning", "", TextRole.World, 18, StoneBronzeUiTheme.Chalk, TextAlignment.Top);
        meaning.Box.Fill(default, new(0, 27));
    }

    protected override void OnLateUpdate()
    {
        page.ReferenceSize = Screen.Size;
        var boss = Get<Boss>()!;
        var head = Camera.Main.OrNull()?.WorldToScreen(Transform.Position + new Vector3(0, HeightAboveFeet, 0)) ?? default;
        var isSeen = head.Z > 0 && head.X >= 0 && head.X <= Screen.Width && head.Y >= 0 && head.Y <= Screen.Height;
        card.Owner.SetActive(!boss.Enemy.IsDead && boss.Mutation.Current is not null && isSeen);
        card.Place(default, Anchor.Bottom, FindReadablePlace(new(head.X, head.Y), Size * ScreenSize.LabelScale), Size);
        card.Scale = new(ScreenSize.LabelScale);
        if (shown == boss.Mutation.Current) return;
        shown = boss.Mutation.Current;
        LocalizedText.Set(title, boss.Mutation.MutationName);
        LocalizedText.Set(meaning, boss.Mutation.MutationDescription);
    }

    /// <summary>
    /// Returns the place for the title, beside the interface and within the picture. Before the selected stronghold it is above the
    /// numbers, since the player needs them while the boss attacks.
    /// </summary>
    private static Vector2 FindReadablePlace(Vector2 head, Vector2 size)
    {
        var battle = Find.First<BattleInterface>().OrNull();
        if (battle?.Hud is not { } hud) return head;
        var (safe, half) = (Screen.SafeArea, size.X / 2);
        var x = Between(safe.X, safe.X + safe.Z);
        var top = MathF.Min(hud.BelowStatus.Y, hud.BelowButtons.Y) - size.Y;
        var bottom = hud.CurrentNotice.Length > 0 && x - half < hud.NoticeEnd.X ? hud.NoticeEnd.Y : hud.DockTop;
        var y = MathF.Max(bottom, MathF.Min(head.Y, top));
        var (low, high) = battle.Get<GarrisonQuantityView>().OrNull()?.Area ?? default;
        var buffs = hud.Running.IsEmpty ? default : hud.Running.Column.OnScreen();
        if (x - half < high.X && x + half > low.X && IsBeside(low, high)) y = high.Y <= top ? high.Y : y;
        // Just below the running buffs, the title rather covers its boss's head than stand far beside him.
        else if (x - half < buffs.High.X && buffs.Low.Y - size.Y is var lower && lower < y && lower >= MathF.Max(bottom, y - size.Y / 2)) y = lower;
        var (firstAbility, lastAbility) = (hud.Abilities[0].Box.OnScreen(), hud.Abilities[^1].Box.OnScreen());
        var isBesideAbilities = IsBeside(Vector2.Min(firstAbility.Low, lastAbility.Low), Vector2.Max(firstAbility.High, lastAbility.High));
        return new(Between(
            IsBeside(buffs.Low, buffs.High) ? buffs.High.X : safe.X, isBesideAbilities ? firstAbility.Low.X : safe.X + safe.Z), y);

        float Between(float left, float right)
        {
            var middle = Screen.Width / 2f;
            return Math.Clamp(head.X, MathF.Min(left + half, middle), MathF.Max(right - half, middle));
        }

        bool IsBeside(Vector2 boxLow, Vector2 boxHigh) => y < boxHigh.Y && y + size.Y > boxLow.Y;
    }

    protected override void OnDestroy()
    {
        if (page != null) page.Owner.Destroy();
    }
}
