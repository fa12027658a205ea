using System.Numerics;
using Engine.Graphics;
using Roguelike.Foes;
using Roguelike.Scenes;

namespace Roguelike.Tests.Run;

public sealed class StrikeWarningTests
{
    private static readonly PropertyId Halo = "_HaloColor";

    [Fact]
    public void The_three_nearest_foes_about_to_strike_are_marked_until_their_blow_lands()
    {
        using Valley valley = new();
        var hero = Valley.Run.Hero!.Transform.Position;
        ThrallWarrior[] thralls = [.. new[] { 9f, 6, 3, 5 }.Select(away => Winding(hero + new Vector3(0, 0, away)))];
        Valley.Pass(2);
        Assert.Equal([false, true, true, true], thralls.Select(IsMarked));
        foreach (var thrall in thralls[1..]) thrall.IsWindingUp = false;
        Valley.Pass(2);
        Assert.Equal([true, false, false, false], thralls.Select(IsMarked));
    }

    private static ThrallWarrior Winding(Vector3 at)
    {
        var thrall = FighterTemplates.Thrall.Spawn(at, Quaternion.Identity).Get<ThrallWarrior>()!;
        thrall.BeginWindup(Windup.Strike, 5);
        thrall.IsAttacking = true;
        return thrall;
    }

    private static bool IsMarked(ThrallWarrior thrall)
    {
        ValueBlock values = new();
        thrall.Owner.GetInChildren<SkinnedMeshRenderer>()!.Read(values);
        return values.Has(Halo);
    }
}
