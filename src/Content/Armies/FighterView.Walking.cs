using System.Numerics;
using Content.Armies.BakedPoses;

namespace Content.Armies;

/// <content>How the fighter follows his object, and goes in at a door when it is destroyed there.</content>
public sealed partial class FighterView
{
    /// <summary>Metres within which a fighter can enter a door.</summary>
    private const float DoorDistance = 9;

    /// <summary>Most metres that he usually walks on behind the door.</summary>
    private const float DoorDepth = 5;

    /// <summary>Metres at the end of that way in which he shrinks out of sight.</summary>
    private const float ShrinkDistance = 1;

    /// <summary>Metres a second above which a fighter walks, and above which he runs.</summary>
    private const float WalkSpeed = .45f, RunSpeed = 2.7f;

    /// <summary>Share of these speeds below which he no longer walks or runs, so that he doesn't change his gait in each frame.</summary>
    private const float StopShare = .75f;

    /// <summary>Metres in one frame above which a fighter was put somewhere and didn't walk.</summary>
    private const float LongestStep = 5;

    /// <summary>Seconds in which a fighter who has just appeared gets his direction, and so needn't turn to it.</summary>
    private const float AppearSeconds = .3f;

    /// <summary>Radians from z towards x that the body faces.</summary>
    private float turn;

    /// <summary>Metres a second over the ground, without sudden changes.</summary>
    private float speed;

    /// <summary>The places to which the fighter still walks once his object is gone: the door, and one behind it.</summary>
    private Vector3[]? wayIn;

    /// <summary>How far the fighter has shrunk behind a door, from 0 to 1.</summary>
    private float insideShare;

    /// <summary>Has the fighter go in at this door when his object is destroyed near it.</summary>
    /// <param name="middle">The middle of the door's building.</param>
    /// <param name="depth">Most metres that he walks on behind the door.</param>
    public void Enter(Vector3 door, Vector3 middle, float depth = DoorDepth)
    {
        var into = middle - door;
        if (Vector3.Distance(Place, door) < DoorDistance) wayIn = [door, door + into * MathF.Min(1, depth / into.Length())];
    }

    /// <summary>Moves to the fighter's object, and returns the metres walked; below 0 they lead backwards.</summary>
    private float Follow(float seconds)
    {
        var movement = body.Position - Place;
        Place += movement;
        // A tower that rises sinks its old decks first. Those who stand on them go down with them, and would otherwise walk on the spot.
        if (IsOnDeck) movement.Y = 0;
        if (army.Now - appearedAt < AppearSeconds) turn = TurnOf(body);
        else TurnTowards(TurnOf(body), seconds);
        if (seconds <= 0 || movement.LengthSquared() > LongestStep * LongestStep) return 0;
        speed += (movement.Length() / seconds - speed) * (1 - MathF.Exp(-seconds * 10));
        var ahead = movement.X * MathF.Sin(turn) + movement.Z * MathF.Cos(turn);
        return ahead < 0 ? -movement.Length() : movement.Length();
    }

    /// <summary>
    /// Walks on after the fighter's object has been destroyed: through the door, or straight ahead if he knows of none, until he is out
    /// of sight.
    /// </summary>
    private bool WalkInside(float seconds)
    {
        wayIn ??= [Place + new Vector3(MathF.Sin(turn), 0, MathF.Cos(turn)) * (DoorDepth / 3)];
        // At full health no bar is shown.
        (Health, Faded) = (1, 1);
        speed = MathF.Max(speed, RunSpeed);
        var toDoor = wayIn[0] - Place;
        var step = speed * seconds;
        var remaining = toDoor.Length() + Vector3.Distance(wayIn[0], wayIn[^1]);
        insideShare = 1 - MathF.Min(1, remaining / ShrinkDistance);
        if (toDoor.Length() > step)
        {
            Place += Vector3.Normalize(toDoor) * step;
            TurnTowards(MathF.Atan2(toDoor.X, toDoor.Z), seconds);
        }
        else (Place, wayIn) = (wayIn[0], wayIn[1..]);
        Walk(step);
        return wayIn.Length > 0;
    }

    /// <summary>Turns the shortest way round, faster the further he still has to turn.</summary>
    private void TurnTowards(float direction, float seconds, float quickness = 12) =>
        turn += MathF.IEEERemainder(direction - turn, MathF.Tau) * (1 - MathF.Exp(-seconds * quickness));

    private void Walk(float step)
    {
        var runs = bakedBody.Has(FighterAct.Run) && speed > (pose.Act == FighterAct.Run ? RunSpeed * StopShare : RunSpeed);
        var gait = runs ? FighterAct.Run : FighterAct.Walk;
        var animation = bakedBody[gait];
        var strideShare = step / (animation.Speed * animation.Seconds * size);
        Play(gait, pose.Act is FighterAct.Walk or FighterAct.Run ? pose.Share + strideShare : Seed);
    }
}
