using System.Runtime.InteropServices;
using Battlefield.Strongholds;
using Battlefield.View;

namespace Battlefield.Hud;

/// <summary>
/// Marks events outside the view, such as towers that are hit or lost, at the screen's edge. Pressing a mark moves the view there.
/// </summary>
[OnlyOne]
[Order(110)]
public sealed class OffscreenAttentionIndicator : Component
{
    /// <summary>Distance between the middles of marks that stand side by side, in pixels of a 1080 high picture.</summary>
    private const float StackSpacing = AttentionMark.Side + 8;

    private const float LeastDamage = .01f;

    private const int MostBeside = 8;

    /// <summary>From the foot of a target to its middle, which decides whether the player sees it.</summary>
    private static readonly Vector3 Middle = new(0, 2, 0);

    private readonly List<Call> calls = [];
    private readonly List<(Vector2 Low, Vector2 High)> taken = [];
    private int plates;

    /// <summary>The interface that the marks keep clear of. Set by the code that adds this component.</summary>
    public BattleHud Hud { get; set; } = null!;

    /// <summary>The camera over the battle. Set by the code that adds this component.</summary>
    public CameraMove View { get; set; } = null!;

    /// <summary>Whether the player is told about a tower. If this isn't set, he is told about all of them.</summary>
    public Func<Tower, bool>? ShouldReport { get; set; }

    /// <summary>Pixels of this screen in one pixel of a 1080 high picture.</summary>
    private static float Pixel => MathF.Min(Screen.Width, Screen.Height) / 1080f;

    /// <summary>Shows a mark for a target, or prolongs the mark that it has, unless the player sees the target.</summary>
    public void Show(Transform target, AttentionIndicatorStyle style)
    {
        if (IsSeen(target)) return;
        var place = calls.FindIndex(call => call.Target == target && call.Style == style);
        if (place < 0)
        {
            AttentionMark mark = new(Hud.Marks, style);
            mark.Press.Clicked += () => View.Show(mark.Place);
            calls.Add(new(target, style, mark, 0));
            place = calls.Count - 1;
        }
        calls[place] = calls[place] with { Until = Clock.RealNow + style.VisibleDuration };
    }

    protected override void OnEnable() => GameplayFeedbackEvents.Raised += OnFeedback;

    protected override void OnLateUpdate()
    {
        taken.Clear();
        for (var i = calls.Count - 1; i >= 0; i--)
        {
            var call = calls[i];
            if (call.Target != null) call.Mark.Place = call.Target.Position;
            if (!IsCalling(call))
            {
                if (call.Mark.Leave(Clock.RealNow) || call.Target != null) continue;
                call.Mark.Box.Owner.Destroy();
                calls.RemoveAt(i);
            }
            else if (IsCoveredByNewer(i)) call.Mark.Hide();
            else Place(call);
        }
    }

    protected override void OnDisable()
    {
        GameplayFeedbackEvents.Raised -= OnFeedback;
        foreach (var call in calls) call.Mark.Hide();
    }

    private void OnFeedback(GameplayFeedbackEvent told)
    {
        if (told.Target.OrNull()?.Get<Tower>() is not { } tower || ShouldReport?.Invoke(tower) == false) return;
        if (told.Type == GameplayFeedbackEventType.TowerDestroyed) Show(told.Target!, AttentionIndicatorStyle.DestroyedTower);
        else if (told is { Type: GameplayFeedbackEventType.TowerDamaged, Amount: >= LeastDamage, NormalizedValue: > 0 })
            Show(told.Target!, AttentionIndicatorStyle.DamagedTower);
    }

    private bool IsCalling(in Call call) => call.Target != null && Clock.RealNow < call.Until && !IsSeen(call.Target);

    /// <summary>Whether a newer attack from the same side has a mark, which then stands for this one as well.</summary>
    private bool IsCoveredByNewer(int place)
    {
        var call = calls[place];
        if (call.Style != AttentionIndicatorStyle.Attack) return false;
        // Distance below which two marks would touch when they beat.
        var room = AttentionMark.Side * (1 + call.Style.PulseScale) * Pixel;
        for (var i = 0; i < calls.Count; i++)
        {
            var other = calls[i];
            if (other.Style != call.Style || (other.Until, i).CompareTo((call.Until, place)) <= 0 || !IsCalling(other)) continue;
            var apart = Vector2.Abs(Spot(other) - Spot(call));
            if (apart.X < room && apart.Y < room) return true;
        }
        return false;
    }

    private bool IsSeen(Transform target)
    {
        var at = View.Camera.WorldToScreen(target.Position + Middle);
        return at.Z > 0 && at.X >= 0 && at.X <= Screen.Width && at.Y >= 0 && at.Y <= Screen.Height;
    }

    /// <summary>
    /// Shows the mark of a call. If its place is taken, it moves inwards from the edge until there is room, so that marks stand side by
    /// side.
    /// </summary>
    private void Place(in Call call)
    {
        var (at, half) = (Spot(call), AttentionMark.Side / 2 * Pixel);
        var inwards = (at.X < Screen.Width / 2f ? 1 : -1) * StackSpacing * Pixel;
        for (var tries = 0; tries < MostBeside && IsTaken(at, half, taken.Count); tries++) at.X += inwards;
        taken.Add((at - new Vector2(half), at + new Vector2(half)));
        call.Mark.Show(at * (Hud.Page.Size.X / Screen.Width), Hud.Scale, Clock.RealNow);
    }

    /// <summary>Returns where the mark of a call would stand if there were no others.</summary>
    private Vector2 Spot(in Call call)
    {
        if (taken.Count == 0) CollectPlates();
        var safe = Screen.SafeArea;
        // No mark lies over the dock, where the player is about to press.
        var dock = MathF.Max(0, Hud.DockTop - safe.Y);
        (safe.Y, safe.W) = (safe.Y + dock, safe.W - dock);
        var seen = View.Camera.WorldToScreen(call.Target.Position + Middle);
        var half = AttentionMark.Side / 2 * Pixel;
        var at = AttentionPlace.Find(
            seen, Screen.Size, safe, new(half), call.Style.EdgePadding * Pixel, CollectionsMarshal.AsSpan(taken)[..plates]);
        // A notice would cover the mark's word, so the mark stays above the notices.
        half *= 1 + call.Style.PulseScale;
        var notice = Hud.NoticeEnd + new Vector2(half);
        var floor = at.X < notice.X ? notice.Y : safe.Y + half;
        return AvoidNarration(at with { Y = MathF.Max(at.Y, floor) }, half, floor);
    }

    /// <summary>
    /// Moves a mark below or above the narrator's page if there is room, so that a thumb that turns the pages doesn't press it.
    /// </summary>
    private Vector2 AvoidNarration(Vector2 at, float half, float floor)
    {
        if (!Hud.Narration.Box.Owner.Active) return at;
        var page = Hud.Narration.Box.OnScreen();
        if (!Overlap(at, half, page)) return at;
        foreach (var y in (ReadOnlySpan<float>)[page.Low.Y - half, page.High.Y + half])
            if (y >= floor && !IsTaken(at with { Y = y }, half, plates)) return at with { Y = y };
        return at;
    }

    private void CollectPlates()
    {
        foreach (var plate in Hud.Solid)
            if (plate.Owner.Active) taken.Add(plate.OnScreen());
        plates = taken.Count;
        if (!Hud.Running.IsEmpty) taken.Add(Hud.Running.Column.OnScreen());
    }

    /// <param name="first">Number of taken places that count, from the first one on.</param>
    private bool IsTaken(Vector2 at, float half, int first)
    {
        foreach (var place in CollectionsMarshal.AsSpan(taken)[..first])
            if (Overlap(at, half, place)) return true;
        return false;
    }

    private static bool Overlap(Vector2 at, float half, (Vector2 Low, Vector2 High) place) =>
        at.X - half < place.High.X && place.Low.X < at.X + half && at.Y - half < place.High.Y && place.Low.Y < at.Y + half;

    private readonly record struct Call(Transform Target, AttentionIndicatorStyle Style, AttentionMark Mark, double Until);
}
