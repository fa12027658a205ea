using Battlefield.Forces;
using Battlefield.Match;

namespace Battlefield.View;

/// <summary>
/// Follows the fighting for a player whose village has fallen while the match goes on. Whenever he moves the view himself, it is his,
/// until he has left it alone for a while.
/// </summary>
[OnlyOne]
[Requires(typeof(CameraMove))]
public sealed class OnlookerView : Component
{
    /// <summary>Real seconds for which the player sees his last houses burn, and for which the view stays where he has moved it.</summary>
    private const float FirstRestSeconds = 4, RestSeconds = 20;

    /// <summary>Real seconds between two looks for the greatest fight.</summary>
    private const float LookInterval = 3;

    /// <summary>Metres around a warrior in which others count as his company, or as his foes.</summary>
    private const float CompanyRadius = 15;

    /// <summary>How many comrades a foe counts for, since a small fight is worth more than a large march.</summary>
    private const int FoeWeight = 4;

    /// <summary>How many times as much must happen elsewhere for the view to leave a fight that still goes on.</summary>
    private const int LeaveFactor = 2;

    /// <summary>How fast the view glides to the warrior whom it follows.</summary>
    private const float CatchUpRate = 1.3f;

    private CameraMove view = null!;
    private Warrior? followed;
    private (Vector3 Focus, float Zoom) lastView;
    private double restsUntil, nextLook;
    private bool isTouched;

    /// <summary>The match that the player looks on. Set by the code that adds this component.</summary>
    public ArenaMatch Match { get; set; } = null!;

    protected override void OnStart()
    {
        view = Get<CameraMove>()!;
        view.PointerInput.Pressed += Hold;
        view.PointerInput.Released += Release;
        (lastView, restsUntil) = ((view.ViewFocusPosition, view.ZoomLevel), Clock.RealNow + FirstRestSeconds);
    }

    protected override void OnUpdate()
    {
        var now = Clock.RealNow;
        var current = (view.ViewFocusPosition, view.ZoomLevel);
        if (isTouched || current != lastView) (lastView, restsUntil) = (current, now + RestSeconds);
        if (now < restsUntil || !Match.IsRunning) return;
        if (now >= nextLook)
        {
            nextLook = now + LookInterval;
            ChooseWarrior();
        }
        if (followed == null) return;
        var way = followed.Transform.Position - view.ViewFocusPosition;
        view.FocusOn(view.ViewFocusPosition + way * (1 - MathF.Exp(-CatchUpRate * Clock.RealDelta)));
        lastView = (view.ViewFocusPosition, view.ZoomLevel);
    }

    protected override void OnDestroy()
    {
        if (view == null) return;
        view.PointerInput.Pressed -= Hold;
        view.PointerInput.Released -= Release;
    }

    private void Hold(int pointer, Vector2 pixel) => isTouched = true;

    private void Release(int pointer) => isTouched = false;

    /// <summary>Chooses the warrior around whom most happens.</summary>
    private void ChooseWarrior()
    {
        var (best, most) = (followed, followed != null && followed.IsAlive ? LeaveFactor * CountAround(followed) : 0);
        // Indexed access, since enumerators would allocate.
        for (var place = 0; place < Match.Villages.Count; place++)
        {
            var men = Match.Villages[place].OwnedWarriors;
            for (var i = 0; i < men.Count; i++)
            {
                if (men[i] == null || !men[i].IsAlive) continue;
                var count = CountAround(men[i]);
                if (count > most) (best, most) = (men[i], count);
            }
        }
        followed = best;
    }

    /// <summary>Returns the number of attackers around a warrior, in which each of his foes counts for several.</summary>
    private int CountAround(Warrior man)
    {
        var (count, at) = (0, man.Transform.Position);
        for (var place = 0; place < Match.Villages.Count; place++)
        {
            var village = Match.Villages[place];
            for (var i = 0; i < village.OwnedWarriors.Count; i++)
            {
                if (village.OwnedWarriors[i].OrNull() is not { IsAlive: true } other
                    || Ground.Distance(other.Transform.Position, at) >= CompanyRadius) continue;
                if (village.Team != man.Team) count += FoeWeight;
                else if (IsAttacking(other)) count++;
            }
        }
        return count;
    }

    /// <summary>Whether a warrior was sent to a place of his enemies. Guards and builders can be many while nothing happens.</summary>
    private static bool IsAttacking(Warrior man) =>
        man.Destination.OrNull()?.Get<CombatTargetComponent>().OrNull() is { } place && place.IsHostileTo(man.Fighter.Target.Team);
}
