namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    /// <summary>Share of the thrall's damage that his fire does in a second.</summary>
    private const float BurnFraction = .28f;

    private readonly List<(PlayerController Hero, float Before)> struck = [];
    private SceneObject? brand;

    /// <summary>Sets the outer part of the thrall's blade on fire.</summary>
    public void LightBrand()
    {
        if (brand != null) return;
        var hand = Transform.Descendant("RightHand");
        var blade = hand != null ? hand.Owner.GetInChildren<MeshRenderer>() : null;
        if (blade == null || blade.Mesh is null)
        {
            Log.Warning($"[Roguelike] pyromaniac {Name}: no blade in the right hand to light");
            return;
        }
        // The blade lies along the longest side of its mesh's box. Of the two ends, the tip is the one farther from the hand.
        var box = blade.Mesh.Bounds;
        var size = box.Size;
        var axis = size.X > size.Y && size.X > size.Z ? 0 : size.Y > size.Z ? 1 : 2;
        var halfBlade = Vector3.Zero;
        halfBlade[axis] = size[axis] / 2;
        var grip = blade.Transform.PointToLocal(hand!.Position);
        if (Vector3.DistanceSquared(box.Centre + halfBlade, grip) < Vector3.DistanceSquared(box.Centre - halfBlade, grip)) halfBlade = -halfBlade;
        // The flame is made upright at full size before it hangs from the blade, which is scaled.
        brand = Burning.MakeFlame(Transform, .45f, .85f, 3);
        if (brand == null) return;
        brand.Transform.Position = blade.Transform.PointToWorld(box.Centre + halfBlade * .4f);
        brand.Transform.SetParent(blade.Transform);
        Log.Info($"[Roguelike] pyromaniac blade lit (blade scale {blade.Transform.Scale.Y:F3})");
    }

    /// <summary>
    /// Remembers a hero's health right before a blow hits him. A blow only asks for each victim's factor at that moment, so this returns
    /// one, which is always 1.
    /// </summary>
    private float NoteStruck(CombatTargetComponent victim)
    {
        var hero = victim.Get<PlayerController>();
        if (hero != null && hero.Health != null) struck.Add((hero, hero.Health.CurrentHealth));
        return 1;
    }

    /// <summary>Sets the heroes on fire whom the blade has wounded, unless they hold up their guard.</summary>
    private void IgniteStruck()
    {
        foreach (var (hero, before) in struck)
            if (hero != null && !hero.IsGuarding && hero.Health!.CurrentHealth < before && hero.Targetable != null)
                Burning.Ignite(hero.Targetable, AttackDamage * BurnFraction, 0);
        struck.Clear();
    }
}
