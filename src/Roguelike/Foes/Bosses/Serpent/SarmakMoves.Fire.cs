namespace Roguelike.Foes;

/// <summary>The serpent's blue fire: in its mouth, in the air and on the ground.</summary>
public sealed partial class SarmakMoves
{
    private static readonly Dice FlameDice = new(8803);
    private static Material? groundFlames, breathFlames;

    private readonly List<Transform> glows = [];
    private Transform[]? jet;
    private Light? jetLight;
    private Vector3 jetEnd;

    private static Material GroundFlames => groundFlames ??= MakeBlue(Burning.FlameMaterial(1.3f, new(.1f, .4f, 1, .7f)), 1.2f);

    private static Material BreathFlames => breathFlames ??= MakeBlue(FireStream.StreamMaterial(1), 1.6f);

    /// <summary>Gives a material of fire the serpent's blue, and returns it.</summary>
    private static Material MakeBlue(Material flame, float speed)
    {
        flame.Set("_Low", new Vector4(0, .08f, .75f, 1));
        flame.Set("_High", new Vector4(.03f, .22f, .9f, 1));
        flame.Set("_Core", new Vector4(.2f, .45f, 1, 1));
        flame.Set("_Cover", .4f);
        flame.Set("_Heart", .7f);
        flame.Set("_Speed", speed);
        return flame;
    }

    private static Transform AddFlame(Transform parent, Vector3 at, float width, float height, int cards)
    {
        var flames = Burning.MakeFlame(parent, width, height, cards);
        flames.Transform.LocalPosition = at;
        foreach (var card in flames.GetAllInChildren<Renderer>()) card.Material = GroundFlames;
        return flames.Transform;
    }

    /// <summary>Adds thin flames at random places of burning ground, each of another height.</summary>
    private static void AddFlames(Transform bed, float radius, float height)
    {
        for (var i = 0; i < 3; i++)
        {
            var at = .75f * radius * FlameDice.InDisc();
            var flameHeight = height * FlameDice.Between(.5f, 1.35f);
            AddFlame(bed, new(at.X, -.1f * flameHeight, at.Y), .4f + .35f * flameHeight, flameHeight, 1);
        }
    }

    /// <summary>Adds a glow in the mouth, which is small at first.</summary>
    private Transform AddGlow()
    {
        var glow = new SceneObject("SarmakThroatGlow").Transform;
        AddFlame(glow, new(0, -.6f, 0), 1.4f, 1.6f, 3);
        glows.Add(glow);
        SetGlow(glow, 0);
        return glow;
    }

    private void MoveToMouth(Transform glow)
    {
        if (glow != null) glow.Position = Mouth;
    }

    /// <param name="share">Size of the glow, from 0 to 1.</param>
    private void SetGlow(Transform glow, float share)
    {
        MoveToMouth(glow);
        if (glow != null) glow.LocalScale = new((1.2f * share * share + .2f) * rig.Unit * .05f);
    }

    private void RemoveGlow(Transform glow)
    {
        glows.Remove(glow);
        if (glow != null) glow.Owner.Destroy();
    }

    private void RemoveFire()
    {
        ShowJet(false);
        foreach (var glow in glows)
            if (glow != null) glow.Owner.Destroy();
        glows.Clear();
    }

    /// <summary>Adds flames on both sides of the line that a breath burns. They only show it, and do no damage.</summary>
    private static SceneObject AddGroundFire(Vector3 start, Vector3 end)
    {
        SceneObject fire = new("SarmakBreathFire");
        var side = Vector3.Cross(Vector3.UnitY, Ground.Direction(start, end)) * (.42f * FlameWidth);
        for (var i = 0; i < 10; i++)
        {
            var along = .4f + .6f * i / 9;
            var at = Vector3.Lerp(start, end, along) + side * (i % 2 * 2 - 1) * FlameDice.Between(.6f, 1.2f);
            AddFlame(fire.Transform, at, .5f + .5f * along, .8f + 1.2f * along * FlameDice.Between(.6f, 1.1f), 1);
        }
        return fire;
    }

    /// <summary>Places the warning of a breath anew, since its lane follows the target.</summary>
    private static void PlaceLane(Transform lane, Vector3 from, Vector3 to)
    {
        var offset = Ground.Flat(to - from);
        if (offset.LengthSquared() < .01f) return;
        var length = offset.Length() + 3;
        lane.Place((from + offset.Unit() * (length / 2)) with { Y = lane.Position.Y }, DangerMarkerPulse.FlatRotation(offset));
        lane.LocalScale = new(FlameWidth, length, 1);
    }

    /// <summary>Leaves burning ground along a breath.</summary>
    private void BurnLane(Vector3 from, Vector3 to)
    {
        var offset = Ground.Flat(to - from);
        var length = offset.Length();
        if (length < 1.5f) return;
        SceneObject lane = new("SarmakLaneFire");
        var beds = 0;
        for (var along = 1.5f; along <= length; along += LaneStep, beds++)
            AddBurningGround(lane, from + offset.Unit() * along, .55f * FlameWidth, 1.2f, LaneSeconds);
        lane.Destroy(LaneSeconds + .5f);
        Log.Info($"[Sarmak] burning lane: {beds} beds over {length:0.0} m for {LaneSeconds:0.0}s");
    }

    /// <summary>Leaves burning ground in one direction of a sweep.</summary>
    private void LayFire(SceneObject zone, Vector3 root, Vector3 bearing)
    {
        for (var i = 0; i < 3; i++)
            AddBurningGround(zone, root + bearing * ((.38f + .29f * i) * SweepReach), 1.2f + .45f * i, 1.1f + .3f * i, ZoneSeconds);
    }

    private void AddBurningGround(SceneObject zone, Vector3 at, float radius, float height, float seconds)
    {
        var damage = BedDamage * (Raging ? UlmarGiant.EpicRage(UlmarGiant.BossRageDamage, 1) : 1);
        var bed = HazardPatch.Spawn(at, radius, damage, seconds, ZoneSpares, zone.Transform);
        var glow = bed.Transform.Child("Glow");
        if (glow != null && glow.Owner.Get<MeshRenderer>() is { } shown)
        {
            shown.Material!.Colour = new(.02f, .16f, .7f, .42f);
            bed.BindGlow(shown);
        }
        AddFlames(bed.Transform, radius, height);
    }

    /// <summary>Adds or removes the fire that leaves the mouth.</summary>
    private void ShowJet(bool on)
    {
        if (on == jet is not null) return;
        if (!on)
        {
            foreach (var card in jet!)
                if (card != null) card.Owner.Destroy();
            jet = null;
            if (jetLight != null) jetLight.Owner.Destroy();
            return;
        }
        jet = [.. Enumerable.Range(0, 3).Select(static _ => FireStream.Card("SarmakBreath", BreathFlames))];
        jetLight = new SceneObject("SarmakBreathLight").Add<Light>();
        (jetLight.Colour, jetLight.Intensity, jetLight.Range) = (new(.3f, .6f, 1), 3.2f, 11);
        AimJet();
        JuiceKit.AttachLoop(jetLight.Owner, LoopKind.Blaze, .9f, .8f);
    }

    /// <summary>Places the cards of the jet. They overlap, so that the fire is thickest at the mouth.</summary>
    private void AimJet()
    {
        if (jet is null) return;
        var mouth = Mouth;
        for (var i = 0; i < jet.Length; i++)
        {
            var share = 1 - .36f * i;
            FireStream.Stretch(jet[i], mouth + (mouth - jetEnd) * (.05f * i), Vector3.Lerp(mouth, jetEnd, share), 2 * share + .6f);
        }
        if (jetLight != null) jetLight.Transform.Position = Vector3.Lerp(mouth, jetEnd, .7f) + Vector3.UnitY;
    }
}
