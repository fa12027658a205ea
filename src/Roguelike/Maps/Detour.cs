namespace Roguelike.Maps;

/// <summary>
/// Leads a walker around obstacles that steering alone doesn't get him past, such as two rocks side by side: first to a place from which his
/// way is free.
/// </summary>
public sealed class Detour
{
    /// <summary>Seconds in which a walker must get on, and the share of his speed with which he counts as held up.</summary>
    private const float HeldSeconds = 1.5f, HeldShare = .35f;

    /// <summary>Most seconds of a detour.</summary>
    private const float MaxSeconds = 5;

    /// <summary>Metres to the farthest places that are tried, and between two in the same direction.</summary>
    private const float MaxMetres = 10, MetresApart = 2;

    /// <summary>Degrees between two directions in which places are tried.</summary>
    private const int DegreesApart = 30;

    private Vector3 watchedFrom, place;
    private double watchedSince, last, until;

    /// <summary>
    /// Called in every frame in which the body wants to get on. Returns the offset to where it can go straight, or null while it isn't held
    /// up.
    /// </summary>
    /// <param name="reach">Metres from the goal from which the body needn't get nearer.</param>
    public Vector3? Lead(CharacterBody body, Vector3 toGoal, float reach, float speed)
    {
        var (at, now) = (body.Transform.Position, Clock.Now);
        // A body that didn't want to get on for half a second isn't held up.
        if (now - last > .5f) (watchedFrom, watchedSince, until) = (at, now, 0);
        last = now;
        if (now >= until && now - watchedSince >= HeldSeconds)
        {
            var isHeld = Ground.Distance(at, watchedFrom) < HeldShare * speed * HeldSeconds;
            (watchedFrom, watchedSince) = (at, now);
            if (isHeld && FindPlace(body, toGoal, reach) is { } found) (place, until) = (found, now + MaxSeconds);
        }
        if (now >= until) return null;
        (watchedFrom, watchedSince) = (at, now);
        if (SteerAssist.IsFree(body, at, toGoal, reach))
        {
            // If the goal then moves behind something, he doesn't turn back to a place that he has passed.
            place = at;
            return toGoal;
        }
        var toPlace = Ground.Flat(place - at);
        if (toPlace.Length() > .3f) return toPlace;
        until = 0;
        return null;
    }

    /// <summary>Returns the place on the shortest way that leads to the goal with a single bend, or null if there is none.</summary>
    private static Vector3? FindPlace(CharacterBody body, Vector3 toGoal, float reach)
    {
        var at = body.Transform.Position;
        if (SteerAssist.IsFree(body, at, toGoal, reach)) return at;
        Vector3? best = null;
        var shortest = float.PositiveInfinity;
        for (var degrees = DegreesApart; degrees < 360; degrees += DegreesApart)
        {
            var direction = Vector3.Transform(toGoal.Unit(), Rotations.About(Vector3.UnitY, degrees));
            for (var metres = MetresApart; metres <= MaxMetres; metres += MetresApart)
            {
                var toPlace = direction * metres;
                if (!SteerAssist.IsFree(body, at, toPlace, 0)) break;
                var length = metres + (toGoal - toPlace).Length();
                if (length < shortest && SteerAssist.IsFree(body, at + toPlace, toGoal - toPlace, reach))
                    (best, shortest) = (at + toPlace, length);
            }
        }
        return best;
    }
}
