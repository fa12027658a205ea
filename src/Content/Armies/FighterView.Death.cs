using System.Numerics;
using Content.Armies.BakedPoses;
using Engine.Numerics;

namespace Content.Armies;

/// <content>How the fighter falls, and what becomes of his body.</content>
public sealed partial class FighterView
{
    /// <summary>Seconds from a fighter's death until his body is gone.</summary>
    private const float CorpseSeconds = 2.5f;

    /// <summary>Seconds at the end of that time in which the body sinks into the ground.</summary>
    private const float SinkSeconds = .8f;

    /// <summary>Depth to which it sinks, as a share of the fighter's height. A smaller one would leave a boss's cloth above the ground.</summary>
    private const float SinkShare = .5f;

    /// <summary>Time of the army's clock, <see cref="ArmyView.Now"/>.</summary>
    private double diedAt;

    /// <summary>Radians from z towards x to which the body turns while it falls.</summary>
    private float fallTurn;

    /// <summary>Metres a second at which the body drops from a wall, and at which the blow throws it.</summary>
    private float fallSpeed;
    private Vector3 throwVelocity;

    /// <summary>Metres that the body has sunk into the ground.</summary>
    private float sunkMetres;

    /// <summary>Kills the fighter, who falls away from the blow. His body lies there for a while, even when his object is gone.</summary>
    /// <param name="force">Metres a second at which the blow throws him.</param>
    public void Die(Vector3 direction = default, float force = 1.4f)
    {
        if (!IsAlive) return;
        IsAlive = false;
        Health = 0;
        diedAt = army.Now;
        var levelDirection = direction with { Y = 0 };
        fallTurn = levelDirection.LengthSquared() > .01f ? MathF.Atan2(-levelDirection.X, -levelDirection.Z) + dice.Around(.9f) : turn;
        throwVelocity = levelDirection.LengthSquared() > .01f ? Vector3.Normalize(levelDirection) * force : default;
        pose.Begin(bakedBody, dice.Chance(.5f) && bakedBody.Has(FighterAct.Collapse) ? FighterAct.Collapse : FighterAct.Fall);
        army.Effects.Bleed(this, direction, 1);
    }

    private bool UpdateCorpse(float seconds)
    {
        pose.Share = MathF.Min(pose.Share + seconds / bakedBody[pose.Act].Seconds, 1);
        if (pose.Share < .4f) TurnTowards(fallTurn, seconds, quickness: 6);
        throwVelocity *= MathF.Exp(-seconds * 5);
        Place += throwVelocity * seconds;
        if (army.Ground is { } ground)
        {
            // A body that fell on a wall drops to the ground.
            fallSpeed += 9.8f * seconds;
            var level = ground(Place.X, Place.Z);
            Place = Place with { Y = MathF.Max(level, Place.Y - fallSpeed * seconds) };
            if (Place.Y <= level) fallSpeed = 0;
            else diedAt += seconds;   // It lies only from then on.
        }
        var age = (float)(army.Now - diedAt);
        sunkMetres = Smooth.Step(CorpseSeconds - SinkSeconds, CorpseSeconds, age) * SinkShare * Height;
        return age < CorpseSeconds;
    }
}
