namespace Roguelike.Foes;

/// <summary>Finds a kinsman's place beside his leader, out of his comrades' way and of the camera's view.</summary>
public sealed partial class AllyFollower
{
    /// <summary>Metres that comrades keep from each other.</summary>
    private const float ElbowRoom = 1;

    /// <summary>Metres a second at which they move apart for each metre that is missing.</summary>
    private const float ElbowSpeed = 4;

    /// <summary>Metres that a kinsman leaves his leader to strike.</summary>
    private const float SwordRoom = 1.9f;

    /// <summary>Degrees around a foe between two comrades on the same side.</summary>
    private const float SlotDegrees = 50;

    /// <summary>Metres to the side of the camera's view of the leader that stay free, on the march and in a fight.</summary>
    private const float SightRoom = 2.2f, FightRoom = 1.2f;

    /// <summary>Metres behind the leader up to which that matters.</summary>
    private const float EyeDistance = 8;

    /// <summary>Degrees around the leader between two places that a kinsman tries if his own isn't free.</summary>
    private const int DegreesApart = 45;

    /// <summary>Seconds for which a leader still counts as walking after he has stopped, since he often goes on at once.</summary>
    private const float PauseSeconds = 1;

    private readonly Detour detour = new();
    private bool resting;
    private double leaderWalksUntil;

    /// <summary>Returns the place beside a foe from which this kinsman strikes.</summary>
    private Vector3 PlaceAround(CombatTargetComponent target, PlayerController leader)
    {
        var ring = .7f * AttackRange + MeleeStrike.BodyRadius(target);
        // Kinsmen who draw foes off their leader spread from him around the foe. Otherwise each goes around it from where he is.
        var tank = Tank;
        var fromTarget = Ground.Flat((tank ? leader.Transform.Position : At) - target.Position);
        var angle = tank ? AngleFromLeader(fromTarget.Length(), leader, ring) : flankAngleOffset;
        fromTarget = Vector3.Transform(fromTarget, Rotations.About(Vector3.UnitY, angle));
        if (fromTarget.Length() < .1f) fromTarget = -target.Transform.Forward;
        var fromLeader = target.Position + fromTarget.Unit() * ring - leader.Transform.Position;
        return ArenaPassage.Beside(target.Position, leader.Transform.Position + ClearCameraView(fromLeader, leader, FightRoom));
    }

    /// <summary>
    /// Returns the degrees around the foe by which a kinsman stands away from his leader. This leaves the leader room to strike, and
    /// his men stand beside him one after the other.
    /// </summary>
    /// <param name="distance">Metres from the leader to the foe.</param>
    /// <param name="ring">Metres from the foe at which kinsmen stand.</param>
    private float AngleFromLeader(float distance, PlayerController leader, float ring)
    {
        var flank = flankAngleOffset / 2;
        // By the law of cosines: the angle at the foe of a triangle whose third side is the room for the leader's sword.
        var cosine = (distance * distance + ring * ring - SwordRoom * SwordRoom) / (2 * MathF.Max(distance, .1f) * ring);
        if (cosine >= 1) return flank;
        var side = flank < 0 ? -1 : 1;
        var comradesBefore = 0;
        foreach (var kinsman in SceneQuery.All<AllyFollower>())
        {
            if (kinsman == this) break;
            if (kinsman.Leader == leader && !kinsman.downed && kinsman.flankAngleOffset < 0 == flank < 0) comradesBefore++;
        }
        var minDegrees = MathF.Acos(MathF.Max(cosine, -1)) * Angles.ToDegrees;
        return side * MathF.Min(MathF.Max(MathF.Abs(flank), minDegrees) + comradesBefore * SlotDegrees, 180);
    }

    private void Follow(PlayerController leader) => StayBeside(leader, Slot(leader));

    /// <summary>Goes to a place beside the leader, and rests there.</summary>
    /// <param name="slot">The place, relative to the leader.</param>
    private void StayBeside(PlayerController leader, Vector3 slot)
    {
        var near = .5f * FollowDistance;
        if (leader.IsWalking) leaderWalksUntil = Clock.Now + PauseSeconds;
        var keepsPace = Clock.Now < leaderWalksUntil && !FallsBack;
        var toSlot = OffsetTo(HazardPatch.FindSafePlace(FreePlace(leader, slot, keepsPace), Team, FireRoom));
        var distance = toSlot.Length();
        var beside = At - leader.Transform.Position;
        var hidesLeader = ClearCameraView(beside, leader, FightRoom) != beside;
        // Comrades who rest side by side push each other a little. That must not set them walking again. Beside a leader who walks, whoever
        // has set out keeps pace with him, and doesn't stop and start again and again.
        var restsWithin = (resting, keepsPace) switch { (true, false) when !hidesLeader => 2, (false, true) => 0, _ => 1 };
        resting = distance <= restsWithin * near && !Burns;
        if (resting)
        {
            Face(leader.Transform.Forward);
            return;
        }
        var way = ArenaPassage.WayTo(At, toSlot);
        // What lies behind his place isn't in his way.
        var lookAhead = Math.Clamp(way.Length() - .5f, .1f, LookAhead);
        // Steering alone doesn't lead him past all stones. Near his place he walks slowly, and would seem to be held up by one.
        if (distance > FollowDistance && controller != null
            && detour.Lead(controller, way, way == toSlot ? near : 0, MoveSpeed) is { } free) (way, lookAhead) = (free, 0);
        Face(way);
        Step(way.Unit() * Math.Clamp(distance / FollowDistance, 0, 1), lookAhead);
    }

    /// <summary>
    /// Returns a kinsman's place beside his leader. If something stands there or in between, this is the nearest one around the leader
    /// that is free. Beside a leader who walks past it he keeps his own, and doesn't change sides behind him; if the leader stops, he first
    /// waits where he is.
    /// </summary>
    private Vector3 FreePlace(PlayerController leader, Vector3 slot, bool keepsPace)
    {
        var at = leader.Transform.Position;
        var own = Place(0);
        if (leader.IsWalking || IsFree(own)) return own;
        if (keepsPace) return At;
        var (nearest, shortest) = (own, float.PositiveInfinity);
        for (var degrees = DegreesApart; degrees < 360; degrees += DegreesApart)
        {
            var place = Place(degrees);
            // Who falls back stays out of the fight before his leader.
            if (FallsBack && Vector3.Dot(place - at, shelter) < -1) continue;
            var distance = Ground.Distance(place, FallsBack ? own : At);
            if (distance < shortest && IsFree(place)) (nearest, shortest) = (place, distance);
        }
        return nearest;

        Vector3 Place(float degrees) => ArenaPassage.Beside(
            at, at + ClearCameraView(Vector3.Transform(slot, Rotations.About(Vector3.UnitY, degrees)), leader, SightRoom));

        bool IsFree(Vector3 place) => controller == null || SteerAssist.IsFree(controller, at, Ground.Flat(place - at), 0);
    }

    /// <summary>Returns the kinsman's place in the formation, relative to his leader.</summary>
    private Vector3 Slot(PlayerController leader) =>
        Vector3.Transform(formationOffset, Rotations.About(Vector3.UnitY, leader.Transform.Rotation.Euler().Y));

    /// <summary>Moves a place aside if a kinsman there would stand between his leader and the camera.</summary>
    private Vector3 ClearCameraView(Vector3 slot, PlayerController leader, float room)
    {
        var aside = PlayerController.ViewRelative(leader.CameraYaw, Vector2.UnitX);
        var ahead = PlayerController.ViewRelative(leader.CameraYaw, Vector2.UnitY);
        var sideways = Vector3.Dot(slot, aside);
        if (Vector3.Dot(slot, ahead) is > 0 or < -EyeDistance || MathF.Abs(sideways) >= room) return slot;
        var sideSign = Vector3.Dot(At - leader.Transform.Position, aside) < 0 ? -1 : 1;
        return slot + aside * (sideSign * room - sideways);
    }

    /// <summary>Moves a kinsman away from comrades, whom he can walk through, and out of the camera's view of his leader.</summary>
    private void KeepApart(PlayerController leader)
    {
        var beside = At - leader.Transform.Position;
        var push = Away(leader, FightRoom) + ClearCameraView(beside, leader, FightRoom) - beside;
        foreach (var kinsman in SceneQuery.All<AllyFollower>())
            if (kinsman != this) push += Away(kinsman, ElbowRoom);
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
            if (thrall is { HasChangedSides: true, IsDead: false }) push += Away(thrall, ElbowRoom);
        if (controller != null && push.LengthSquared() > .01f) controller.Move((push * ElbowSpeed - Vector3.UnitY) * Clock.Delta);

        Vector3 Away(Component comrade, float room)
        {
            var offset = -OffsetTo(comrade.Transform.Position);
            var distance = offset.Length();
            return distance > .01f && distance < room ? offset * ((room - distance) / distance) : default;
        }
    }
}
