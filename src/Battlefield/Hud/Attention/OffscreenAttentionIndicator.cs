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

    /// <summary>Least health that a tower must lose at once to be reported.</summary>
    private const float LeastDamage = .01f;

    /// <summary>Share of the picture at each of its edges that marks may take. In its middle the player fights.</summary>
    private const float EdgeShare = .3f;

    /// <summary>From the foot of a target to its middle, which decides whether the player sees it.</summary>
    private static readonly Vector3 Middle = new(0, 2, 0);

    private readonly List<Alert> alerts = [];
    /// <summary>
    /// Areas of the screen that are taken in this frame: interface plates, then texts and the dock, then buffs, the picture's middle and marks.
    /// </summary>
    private readonly List<(Vector2 Low, Vector2 High)> occupied = [];

    /// <summary>Number of plates, and of plates, texts and the dock, at the start of <see cref="occupied"/>.</summary>
    private int plateCount, textEnd;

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
        var index = alerts.FindIndex(alert => alert.Target == target && alert.Style == style);
        if (index < 0)
        {
            AttentionMark mark = new(Hud.Marks, style);
            mark.Press.Clicked += () => View.Show(mark.Place);
            alerts.Add(new(target, style, mark, 0));
            index = alerts.Count - 1;
        }
        var prolonged = alerts[index] with { Until = Clock.RealNow + style.VisibleDuration };
        // Another mark may stand by now where one that had gone was, so that one comes last again.
        alerts.RemoveAt(index);
        alerts.Insert(prolonged.Mark.Box.Owner.Active ? index : alerts.Count, prolonged);
    }

    protected override void OnEnable() => GameplayFeedbackEvents.Raised += OnFeedback;

    protected override void OnLateUpdate()
    {
        occupied.Clear();
        // The earliest mark is placed first. Otherwise it would step aside for a new one, which would then take the press that was meant for it.
        for (var i = 0; i < alerts.Count; i++)
        {
            var alert = alerts[i];
            if (alert.Target != null) alert.Mark.Place = alert.Target.Position;
            if (!ShouldShow(alert))
            {
                if (alert.Mark.Leave(Clock.RealNow)) KeepFree(alert.Mark);
                else if (alert.Target == null)
                {
                    alert.Mark.Box.Owner.Destroy();
                    alerts.RemoveAt(i--);
                }
            }
            else if (IsCoveredByNewer(i)) alert.Mark.Hide();
            else Place(alert);
        }
    }

    protected override void OnDisable()
    {
        GameplayFeedbackEvents.Raised -= OnFeedback;
        foreach (var alert in alerts) alert.Mark.Hide();
    }

    private void OnFeedback(GameplayFeedbackEvent feedback)
    {
        if (feedback.Target.OrNull()?.Get<Tower>() is not { } tower || ShouldReport?.Invoke(tower) == false) return;
        if (feedback.Type == GameplayFeedbackEventType.TowerDestroyed) Show(feedback.Target!, AttentionIndicatorStyle.DestroyedTower);
        else if (feedback is { Type: GameplayFeedbackEventType.TowerDamaged, Amount: >= LeastDamage, NormalizedValue: > 0 })
            Show(feedback.Target!, AttentionIndicatorStyle.DamagedTower);
    }

    private bool ShouldShow(in Alert alert) => alert.Target != null && Clock.RealNow < alert.Until && !IsSeen(alert.Target);

    /// <summary>Whether a newer reward on the same side has a mark, which then stands for this one as well.</summary>
    private bool IsCoveredByNewer(int index)
    {
        var alert = alerts[index];
        if (alert.Style != AttentionIndicatorStyle.Loot) return false;
        // Distance below which two marks would touch when they beat.
        var minDistance = AttentionMark.Side * (1 + alert.Style.PulseScale) * Pixel;
        for (var i = 0; i < alerts.Count; i++)
        {
            var other = alerts[i];
            if (other.Style != alert.Style || (other.Until, i).CompareTo((alert.Until, index)) <= 0 || !ShouldShow(other)) continue;
            var distance = Vector2.Abs(FindPlace(other) - FindPlace(alert));
            if (distance.X < minDistance && distance.Y < minDistance) return true;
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
    /// side. Where their row is full, it takes the nearest free place instead.
    /// </summary>
    private void Place(in Alert alert)
    {
        var (wanted, half) = (FindPlace(alert), AttentionMark.Side / 2 * Pixel);
        var inwards = (wanted.X < Screen.Width / 2f ? 1 : -1) * StackSpacing * Pixel;
        var at = wanted;
        while (IsTaken(at, half) && MathF.Abs(at.X - wanted.X) < EdgeShare * Screen.Width) at.X += inwards;
        if (IsTaken(at, half))
        {
            Vector2 size = new(2 * half * (1 + alert.Style.PulseScale));
            at = FreePlace.FindNearest(wanted - size / 2, size, CollectionsMarshal.AsSpan(occupied)) + size / 2;
        }
        Occupy(at);
        alert.Mark.Show(at * (Hud.Page.Size.X / Screen.Width), Hud.Scale, Clock.RealNow);
    }

    /// <summary>Keeps other marks away from one that has vanished and can still be pressed.</summary>
    private void KeepFree(AttentionMark gone)
    {
        if (occupied.Count == 0) CollectPlates();
        var (low, high) = gone.Box.OnScreen();
        Occupy((low + high) / 2);
    }

    /// <summary>Takes room for a mark. What its beat adds doesn't count, since it may reach over the next one.</summary>
    private void Occupy(Vector2 middle)
    {
        Vector2 half = new(AttentionMark.Side / 2 * Pixel);
        occupied.Add((middle - half, middle + half));
    }

    /// <summary>Returns where the mark of a call would stand if there were no others.</summary>
    private Vector2 FindPlace(in Alert alert)
    {
        if (occupied.Count == 0) CollectPlates();
        var seen = View.Camera.WorldToScreen(alert.Target.Position + Middle);
        var half = AttentionMark.Side / 2 * Pixel;
        // No mark lies over the dock, where the player is about to press.
        var at = AttentionPlace.Find(
            seen, Screen.Size, Screen.SafeArea, new(half), alert.Style.EdgePadding * Pixel, CollectionsMarshal.AsSpan(occupied)[..plateCount],
            Hud.DockTop);
        // Neither a notice may cover the mark's word, nor the mark the narrator's page, where a thumb would press it.
        Vector2 size = new(2 * half * (1 + alert.Style.PulseScale));
        return FreePlace.FindNearest(at - size / 2, size, CollectionsMarshal.AsSpan(occupied)[..textEnd]) + size / 2;
    }

    private void CollectPlates()
    {
        foreach (var plate in Hud.Solid)
            if (plate.Owner.Active) occupied.Add(plate.OnScreen());
        plateCount = occupied.Count;
        if (Hud.Narration.Box.Owner.Active) occupied.Add(Hud.Narration.Box.OnScreen());
        occupied.Add((default, Hud.NoticeEnd));
        occupied.Add((default, new(Screen.Width, Hud.DockTop)));
        textEnd = occupied.Count;
        if (!Hud.Running.IsEmpty) occupied.Add(Hud.Running.Column.OnScreen());
        Vector2 low = new(0, Hud.DockTop), inset = EdgeShare * (Screen.Size - low);
        occupied.Add((low + inset, Screen.Size - inset));
    }

    /// <summary>Whether a mark can't stand at a place, since something else is there or the screen ends.</summary>
    private bool IsTaken(Vector2 at, float half) => at.X < half || at.X > Screen.Width - half
        || !FreePlace.IsFree(at - new Vector2(half), new(2 * half), CollectionsMarshal.AsSpan(occupied));

    /// <summary>An event that is reported.</summary>
    /// <param name="Until">Real time at which its mark vanishes.</param>
    private readonly record struct Alert(Transform Target, AttentionIndicatorStyle Style, AttentionMark Mark, double Until);
}
