using System.Numerics;
using Battlefield.Land;
using Content.Armies;
using Content.Strongholds.Camps;
using Content.Strongholds.Marks;
using Content.Strongholds.Siege;
using Content.Strongholds.Towers;
using Harness.Capture;

namespace Harness.Gallery;

/// <summary>
/// Draws everything that a player must tell apart as black shapes, as small as on a telephone. They show a tower's six looks and a
/// camp's three states. Each trade and each foe has a row in which he stands, runs and strikes; the last row shows the cannon from all
/// sides.
/// </summary>
internal sealed class Outlines : Component
{
    public const string Word = "outlines";

    /// <summary>Pixels of a shape's height, and of the width and height of its cell.</summary>
    private const int ShapeHeight = 48, CellWidth = 88, CellHeight = 60;

    private const int FineSize = 512, Columns = 9;
    private const float CameraHeight = 30, TowerWide = 30, CampWide = 19, BodyWide = 5, WarlordWide = 11;

    /// <summary>Pictures of a row: degrees by which the body is turned, where 180 faces the camera, its speed, and whether it strikes.</summary>
    private static readonly (float Turn, float Speed, bool Strikes)[] Moments =
    [
        (180, 0, false), (120, 0, false), (60, 0, false), (0, 0, false), (180, 4, false), (120, 4, false),
        (180, 0, true), (120, 0, true), (0, 0, true),
    ];

    private readonly ContactSheet sheet = new(CellWidth, CellHeight, Columns);
    private readonly RenderTarget target = new(FineSize, FineSize, "Outline");
    private ArmyView army = null!;
    private Camera camera = null!;
    private Routine? drawing;

    public void Draw(string file)
    {
        camera = new SceneObject("Main Camera") { Tag = Camera.MainTag }.Add<Camera>();
        (camera.Clear, camera.Effects) = (ClearMode.Colour, false);
        army = new SceneObject("Army").Add<ArmyView>();
        Clock.FixedFrameSeconds = 1 / 30f;
        // The size of the screen decides how detailed people are drawn.
        Screen.Resize(120, 120);
        drawing = Run(Play(file));
    }

    /// <summary>Ends the program if the picture fails, so that no script waits for it.</summary>
    protected override void OnUpdate()
    {
        if (drawing is { Failure: not null }) Game.Quit(1);
    }

    private IEnumerator<Wait> Play(string file)
    {
        if (!Platform.Current.HasGraphics) throw new InvalidOperationException("Nothing is drawn in this process.");
        // An army gets its effects only once the scene stands: blood, dust and the trails of blades.
        yield return Wait.Frame;
        foreach (var effects in army.Owner.GetAllInChildren<BatchRenderer>()) effects.Enabled = false;
        for (var level = 0; level < TowerLook.Levels; level++)
        {
            var tower = Stand(14).Add<TowerLook>();
            (tower.Level, tower.Banner) = (level, Banner.First);
            yield return Wait.For(Take(tower.Owner, TowerWide));
        }
        foreach (var fate in Enum.GetValues<CampFate>())
        {
            var camp = SceneObject.CreateInactive("Camp");
            camp.Add<CampLook>().Fate = fate;
            camp.SetActive(true);
            yield return Wait.For(Take(camp, CampWide));
        }
        foreach (var kind in Enum.GetValues<FighterKind>())
            foreach (var (yaw, speed, strikes) in Moments)
            {
                var body = Stand(yaw);
                var fighter = army.Enlist(kind, body.Transform, kind < FighterKind.Thrall ? Banner.First : Banner.Foes);
                if (strikes) fighter.Attack(1.5f);
                for (var framesLeft = strikes ? 11 : 20; framesLeft > 0; framesLeft--)
                {
                    body.Transform.Position += body.Transform.Forward * (speed * Clock.Delta);
                    yield return Wait.Frame;
                }
                yield return Wait.For(Take(body, kind == FighterKind.Warlord ? WarlordWide : BodyWide));
            }
        for (var i = 0; i < Columns; i++) yield return Wait.For(Take(Stand(180 - i * 360f / Columns).Add<CannonCart>().Owner, 2 * BodyWide));
        sheet.Save(file);
        Game.Quit();
    }

    private static SceneObject Stand(float yaw)
    {
        SceneObject shape = new("Shape");
        shape.Transform.Rotation = Rotations.About(Vector3.UnitY, yaw);
        return shape;
    }

    /// <summary>Adds the shape of an object to the sheet. Pixels that look the same before white and before black belong to it.</summary>
    /// <param name="width">Metres that the picture shows from side to side.</param>
    private IEnumerator<Wait> Take(SceneObject subject, float width)
    {
        yield return Wait.Frame;
        foreach (var renderer in subject.GetAllInChildren<MeshRenderer>()) renderer.Enabled = renderer.Shadows != ShadowMode.Off;
        foreach (var mark in subject.GetAllInChildren<GroundMark>()) mark.Enabled = false;
        BattleLens.Aim(camera, subject.Transform.Position + new Vector3(0, width / 4, 0), CameraHeight);
        camera.FieldOfView = 2 * MathF.Atan(width / 2 * MathF.Sin(BattleLens.Pitch * Angles.ToRadians) / CameraHeight) / Angles.ToRadians;
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        using var bright = DrawBefore(Colour.White);
        using var dark = DrawBefore(Colour.Black);
        sheet.Add(CutOutShape(bright.Pixels, dark.Pixels));
        subject.Destroy();
        yield return Wait.Frame;
    }

    private Texture DrawBefore(Colour background)
    {
        camera.Background = background;
        camera.Render(target);
        return target.Read();
    }

    /// <summary>Returns the shape alone, as tall as all others.</summary>
    private static Texture CutOutShape(byte[] bright, byte[] dark)
    {
        int minX = FineSize, maxX = 0, minY = FineSize, maxY = 0;
        for (var y = 0; y < FineSize; y++)
            for (var x = 0; x < FineSize; x++)
                if (Covers(x, y) > .5f) (minX, maxX, minY, maxY) = (Math.Min(minX, x), Math.Max(maxX, x), Math.Min(minY, y), Math.Max(maxY, y));
        var (pixelSize, centreX) = ((maxY - minY + 1f) / ShapeHeight, (minX + maxX) / 2f);
        Texture shape = new(CellWidth, CellHeight, name: "Shape");
        for (var y = 0; y < CellHeight; y++)
            for (var x = 0; x < CellWidth; x++)
            {
                float coverage = 0;
                const int samplesPerSide = 4;
                for (var sample = 0; sample < samplesPerSide * samplesPerSide; sample++)
                    coverage += Covers(
                        (int)(centreX + (x - CellWidth / 2f + (sample % samplesPerSide + .5f) / samplesPerSide) * pixelSize),
                        (int)(minY + (y - (CellHeight - ShapeHeight) / 2f + (sample / samplesPerSide + .5f) / samplesPerSide) * pixelSize));
                shape.Pixels.AsSpan((y * CellWidth + x) * 4, 3).Fill((byte)(255 * (1 - coverage / (samplesPerSide * samplesPerSide))));
                shape.Pixels[(y * CellWidth + x) * 4 + 3] = 255;
            }
        return shape;

        float Covers(int x, int y) =>
            x is < 0 or >= FineSize || y is < 0 or >= FineSize
                ? 0
                : 1 - (bright[(y * FineSize + x) * 4 + 1] - dark[(y * FineSize + x) * 4 + 1]) / 255f;
    }
}
