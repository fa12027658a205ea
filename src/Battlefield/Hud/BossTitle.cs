using System.Runtime.InteropServices;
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

    /// <summary>Areas of the screen that the title may not cover in this frame.</summary>
    private readonly List<(Vector2 Low, Vector2 High)> taken = [];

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

    /// <summary>Returns the place nearest to the boss's head where the title covers neither the interface nor the selected tower's numbers.</summary>
    private Vector2 FindReadablePlace(Vector2 head, Vector2 size)
    {
        var battle = Find.First<BattleInterface>().OrNull();
        if (battle?.Hud is not { } hud) return head;
        taken.Clear();
        foreach (var plate in hud.Solid)
            if (plate.Owner.Active) taken.Add(plate.OnScreen());
        if (!hud.Running.IsEmpty) taken.Add(hud.Running.Column.OnScreen());
        if (hud.Narration.Box.Owner.Active) taken.Add(hud.Narration.Box.OnScreen());
        if (hud.CurrentNotice.Length > 0) taken.Add((default, hud.NoticeEnd));
        taken.Add((default, new(Screen.Width, hud.DockTop)));
        taken.Add(battle.Get<GarrisonQuantityView>()!.Area);
        Vector2 middle = new(size.X / 2, 0);
        return middle + FreePlace.FindNearest(head - middle, size, CollectionsMarshal.AsSpan(taken));
    }

    protected override void OnDestroy()
    {
        if (page != null) page.Owner.Destroy();
    }
}
