using System.Numerics;
using Harness.Capture;

namespace Harness.Roguelike;

/// <summary>Checks a finished scene while the bot plays in it: light, shadows, whether bodies float, and how armour adds up.</summary>
internal sealed class SceneChecks(RunDriver driver)
{
    private const float MaxFloatHeight = .05f, StrideSeconds = .5f;
    private const int ListedCasters = 6;

    /// <summary>Checks light, shadows and bodies some seconds into a run, when its arena stands.</summary>
    public IEnumerator<Wait> CheckArena()
    {
        yield return Wait.Seconds(6);
        DescribeLight();
        if (Switches.NoAmbient.On)
        {
            RenderSettings.AmbientSky = RenderSettings.AmbientSide = RenderSettings.AmbientGround = Colour.Black;
            driver.LogEvent("experiment: ambient killed");
        }
        if (Switches.ShadowProbe.On) driver.Run(ProbeShadows());
        yield return Wait.For(CheckFeet());
    }

    private void DescribeLight()
    {
        var suns = Find.All<Light>().Where(static light => light.IsSun).ToList();
        driver.LogEvent(
            $"directional lights ({suns.Count}): "
            + string.Join(' ', suns.Select(static sun => $"{sun.Name}(i={sun.Intensity:0.00},{sun.ShadowStrength:0.00},enabled={sun.Enabled})")));
        var quality = RenderSettings.Quality;
        driver.LogEvent(
            $"shadow config: quality=L{RenderBudget.Level} distance={quality.ShadowDistance:0} cascades={quality.Cascades} "
            + $"size={quality.ShadowSize}");
        var kinds = Find.All<Renderer>().CountBy(static thing => $"{thing.Shadows}/recv:{thing.TakesShadows}");
        driver.LogEvent($"shadow renderers: {string.Join(' ', kinds.Select(static kind => $"{kind.Key}={kind.Value}"))}");
    }

    /// <summary>Checks that no body floats.</summary>
    private IEnumerator<Wait> CheckFeet()
    {
        Dictionary<CombatTargetComponent, (float Height, string Part)> lowest = [];
        foreach (var body in Find.All<CombatTargetComponent>())
            if (body.IsAlive && Lowest(body.Owner) is { } sample) lowest[body] = sample;
        // A runner has both feet in the air for a moment, but a body that floats never comes down.
        for (var until = Clock.Now + StrideSeconds; Clock.Now < until && lowest.Values.Any(static body => body.Height > MaxFloatHeight);)
        {
            yield return Wait.Frame;
            foreach (var (body, before) in lowest.Where(static body => body.Value.Height > MaxFloatHeight).ToArray())
                if (body == null || !body.IsAlive) lowest.Remove(body!);
                else if (Lowest(body.Owner) is { } sample && sample.Height < before.Height) lowest[body] = sample;
        }
        var (worstFloat, culprit) = (0f, "none");
        foreach (var (body, (height, part)) in lowest)
            if (height > worstFloat) (worstFloat, culprit) = (height, $"{body.Name}/{part}");
        driver.LogEvent(
            $"grounding: {lowest.Count} bodies, worst float {worstFloat:F3} on {culprit} -> {(worstFloat <= MaxFloatHeight ? "OK" : "FLOATING")}");
    }

    /// <summary>Checks that sources of armour and evasion add up as they should, and leave nothing behind.</summary>
    public void CheckArmour()
    {
        const string first = "selfcheck_a", second = "selfcheck_b";
        var protection = HeroProtection.For(driver.Hero.Owner);
        // The hero may have brought armour from his village.
        var (ownArmour, ownEvasion) = (protection.Armor, protection.Evasion);
        protection.SetArmor(first, .3f);
        protection.SetArmor(second, .3f);
        protection.SetEvasion(first, 1);
        protection.SetEvasion(second, .4f);
        var (armour, evasion) = (protection.Armor, protection.Evasion);
        protection.Clear(first);
        protection.Clear(second);
        var expectedArmour = MathF.Min(1 - .49f * (1 - ownArmour), HeroProtection.ArmorCap);
        var isCleared = Smooth.Near(protection.Armor, ownArmour) && Smooth.Near(protection.Evasion, ownEvasion);
        var isCorrect = isCleared && MathF.Abs(evasion - 1) <= .01f && MathF.Abs(armour - expectedArmour) <= .01f;
        driver.LogEvent(
            $"varrow self-check: armor {armour:0.00} (want {expectedArmour:0.00}), evasion {evasion:0.00} (want 1.00), cleared {isCleared} "
            + $"-> {(isCorrect ? "OK" : "WRONG")}");
    }

    /// <summary>Shows a cube whose shadow must be seen, and keeps the plainest kind of shadows, whatever the game sets.</summary>
    private IEnumerator<Wait> ProbeShadows()
    {
        SceneObject cube = new("ShadowProbeCube");
        cube.Transform.Position = driver.Hero.Transform.Position + new Vector3(3, 3, 0);
        cube.Transform.LocalScale = new(2);
        var renderer = cube.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (Primitives.Cube, new(Shader.Find("Standard")));
        driver.LogEvent(
            $"shadow probe: 2m cube at {cube.Transform.Position.Format()}, shader={renderer.Material.Shader!.Name}, "
            + $"casting={renderer.Shadows}");
        var casters = Find.All<Renderer>().Where(static renderer => renderer.Shadows != ShadowMode.Off);
        foreach (var (rank, caster) in casters.OrderByDescending(static renderer => renderer.Bounds.Size.Y).Take(ListedCasters).Index())
            driver.LogEvent(
                $"big caster {rank}: {caster.Name} h={caster.Bounds.Size.Y:0.0} w={caster.Bounds.Size.X:0.0} "
                + $"top={caster.Bounds.High.Y:0.0} at {caster.Bounds.Centre.Format()}");
        for (var isNew = true;; isNew = false)
        {
            RenderSettings.AmbientSky = RenderSettings.AmbientSide = RenderSettings.AmbientGround = Colour.Black;
            RenderSettings.Quality = RenderSettings.Quality with { Cascades = 1, ShadowDistance = 25, ShadowSize = 2048, SoftShadows = false };
            if (Light.Sun is var sun && sun != null) sun.ShadowStrength = 1;
            yield return Wait.Seconds(.5f);
            if (isNew) driver.Pictures.Shoot("shadow probe");
        }
    }

    /// <summary>Returns the lowest point of a body as it is posed now, and the name of that part.</summary>
    private static (float Height, string Part)? Lowest(SceneObject body)
    {
        (float Height, string Part)? lowest = null;
        foreach (var renderer in body.GetAllInChildren<Renderer>())
        {
            if (!renderer.Enabled || renderer is BatchRenderer || LowestOf(renderer) is not { } height) continue;
            if (lowest is null || height < lowest.Value.Height) lowest = (height, renderer.Name);
        }
        return lowest;
    }

    private static float? LowestOf(Renderer renderer) => renderer is SkinnedMeshRenderer skin ? LandedSample.SkinOf(skin) : renderer.Bounds.Low.Y;
}
