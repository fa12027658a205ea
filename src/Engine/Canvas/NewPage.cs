using System.Numerics;
using Engine.Graphics;
using Engine.Input;

namespace Engine.Canvas;

/// <summary>
/// Keeps presses from a page that the player can't have seen yet when he made them. They are meant for the page before, such as the second
/// one of a double-click on the button that led on.
/// </summary>
public static class NewPage
{
    /// <summary>Real seconds after a page's first picture in which presses don't count.</summary>
    internal const float Seconds = .5f;

    /// <summary>The same for the page at the end of a fight, since its player still strikes and gives orders.</summary>
    private const float SecondsAfterFight = 1;

    /// <summary>Real seconds after a page's first picture in which no press can be an answer to it.</summary>
    private const float ReactionSeconds = .2f;

    /// <summary>Share of the screen's height by which a pointer can move between the two presses of a double-click.</summary>
    private const float DoubleClickReach = .08f;

    /// <summary>Share of the screen's height by which the mouse must have been moved to aim at something.</summary>
    private const float AimingReach = .01f;

    /// <summary>Real time at which the first picture was drawn. Until then it lies in the future, since building a page takes time.</summary>
    private static double seenSince = double.NegativeInfinity;

    private static float unseenSeconds;
    private static bool isKnown;

    /// <summary>Where the mouse pointer came back when the game had hidden it, until it is moved from there.</summary>
    private static Vector2? pointerReturned;

    /// <summary>The press that led to the page.</summary>
    private static (Key Key, Vector2 At, double Since) opener;

    /// <summary>The press that a control is answering now, or null. Another finger may have come down after it, and led to nothing.</summary>
    internal static (Key Key, Vector2 At, double Since)? AnsweredPress { get; set; }

    /// <summary>Whether the page is so new that the player can't have read it.</summary>
    public static bool IsUnseen => Clock.RealNow - seenSince <= unseenSeconds;

    /// <summary>Whether a press of this frame doesn't count. Buttons ask by themselves.</summary>
    public static bool IgnoresPress => IsUnseen && (!isKnown || Clock.RealNow <= seenSince || IsOpenerAgain);

    /// <summary>
    /// Whether a press of this frame only repeats the one that led to a known page, like the second half of a double-click. Other pages also
    /// count as new when an answer arrives: whoever has clicked a field while it was locked then clicks it again, and means it.
    /// </summary>
    internal static bool RepeatsOpener => isKnown && IsUnseen && IsOpenerAgain;

    private static bool IsOpenerAgain => Input.Input.LastPress is var (key, at, _) && key == opener.Key
        && Vector2.Distance(at, opener.At) <= DoubleClickReach * Screen.Height;

    /// <summary>Called when another page, a question or the page behind it appears.</summary>
    /// <param name="isKnown">
    /// Whether the player has asked for a page that he knows by heart, such as a menu. He may go on as soon as he sees it, so only the press
    /// that led to it is ignored if it is repeated.
    /// </param>
    /// <param name="endsFight">Whether the page has ended a fight and shows how it went.</param>
    public static void Open(bool isKnown = false, bool endsFight = false)
    {
        (seenSince, unseenSeconds, NewPage.isKnown) = (double.PositiveInfinity, endsFight ? SecondsAfterFight : Seconds, isKnown);
        if (!Game.BeginsScene) opener = AnsweredPress ?? Input.Input.LastPress;
    }

    /// <summary>Whether a click is where the pointer came back, which may be on any button of the page. Who hasn't moved it aims at none.</summary>
    internal static bool IsUnaimed(in Pointer pointer) => pointer.Id == Pointer.Mouse && HasReturnedTo(pointer.Position);

    /// <summary>Called when the player has moved the focus. What he presses then is meant for the page, even if it is the same key again.</summary>
    internal static void TakeMove() => opener = default;

    /// <summary>Called when a scene has been built. What was pressed meanwhile hasn't led to its first page.</summary>
    internal static void EnterScene() => opener = Input.Input.LastPress;

    /// <summary>Called at the start of each frame, when the last one's picture has been drawn.</summary>
    internal static void Advance()
    {
        // A hand that was turning the view stops a moment later, and hasn't aimed at anything until then.
        if (Cursor.Locked || pointerReturned is not null && Clock.RealNow - seenSince <= ReactionSeconds) pointerReturned = Input.Input.MousePosition;
        else if (!HasReturnedTo(Input.Input.MousePosition)) pointerReturned = null;
        if (seenSince <= Clock.RealNow) return;
        seenSince = Clock.RealNow;
        // While a scene was being built, the time for a second press passed as well.
        if (isKnown) unseenSeconds = MathF.Max(Seconds - (float)(seenSince - opener.Since), ReactionSeconds);
    }

    private static bool HasReturnedTo(Vector2 position) =>
        pointerReturned is { } place && Vector2.Distance(position, place) <= AimingReach * Screen.Height;
}
