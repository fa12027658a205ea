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
    private const int Tall = 48, Wide = 88, High = 60;

    private const int Fine = 512, Columns = 9;
    private const float Above = 30, TowerWide = 30, CampWide = 19, BodyWide = 5, WarlordWide = 11;

    /// <summary>Pictures of a row: degrees by which the body is turned, where 180 faces the camera, its speed, and whether it strikes.</summary>
    private static readonly (float Turn, float Speed, bool Strikes)[] Moments =
    [
        (180, 0, false), (120, 0, false), (60, 0, false), (0, 0, false), (180, 4, false), (120, 4, false),
        (180, 0, true), (120, 0, true), (0, 0, true),
    ];

    private readonly ContactSheet sheet = new(Wide, High, Columns);
    private readonly RenderTarget target = new(Fine, Fine, "Outline");
    private ArmyView army = null!;
    private Camera eye = null!;

    public void Draw(string file)
    {
        eye = new SceneObject("Main Camera") { Tag = Camera.MainTag }.Add<Camera>();
        (eye.Clear, eye.Effects) = (ClearMode.Colour, false);
        army = new SceneObject("Army").Add<ArmyView>();
        Clock.FixedFrameSeconds = 1 / 30f;
        // The size of the screen decides how detailed people are drawn.
        Screen.Resize(120, 120);
        Run(Play(file));
    }

    private IEnumerator<Wait> Play(string file)
    {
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
            var place = SceneObject.CreateInactive("Camp");
            place.Add<CampLook>().Fate = fate;
            place.SetActive(true);
            yield return Wait.For(Take(place, CampWide));
        }
        foreach (var kind in Enum.GetValues<FighterKind>())
            foreach (var (turn, speed, strikes) in Moments)
            {
                var body = Stand(turn);
                var fighter = army.Enlist(kind, body.Transform, kind < FighterKind.Thrall ? Banner.First : Banner.Foes);
                if (strikes) fighter.Attack(1.5f);
                for (var left = strikes ? 11 : 20; left > 0; left--)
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

    private static SceneObject Stand(float turn)
    {
        SceneObject made = new("Shape");
        made.Transform.Rotation = Rotations.About(Vector3.UnitY, turn);
        return made;
    }

    /// <summary>Adds the shape of an object to the sheet. Pixels that look the same before white and before black belong to it.</summary>
    /// <param name="wide">Metres that the picture shows from side to side.</param>
    private IEnumerator<Wait> Take(SceneObject what, float wide)
    {
        yield return Wait.Frame;
        foreach (var air in what.GetAllInChildren<MeshRenderer>()) air.Enabled = air.Shadows != ShadowMode.Off;
        foreach (var mark in what.GetAllInChildren<GroundMark>()) mark.Enabled = false;
        BattleLens.Aim(eye, what.Transform.Position + new Vector3(0, wide / 4, 0), Above);
        eye.FieldOfView = 2 * MathF.Atan(wide / 2 * MathF.Sin(BattleLens.Pitch * Angles.ToRadians) / Above) / Angles.ToRadians;
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        using var bright = Before(Colour.White);
        using var dark = Before(Colour.Black);
        sheet.Add(CutOutShape(bright.Pixels, dark.Pixels));
        what.Destroy();
        yield return Wait.Frame;
    }

    private Texture Before(Colour background)
    {
        eye.Background = background;
        eye.Render(target);
        return target.Read();
    }

    /// <summary>Returns the shape alone, as tall as all others.</summary>
    private static Texture CutOutShape(byte[] bright, byte[] dark)
    {
        int left = Fine, right = 0, low = Fine, high = 0;
        for (var y = 0; y < Fine; y++)
            for (var x = 0; x < Fine; x++)
                if (Covers(x, y) > .5f) (left, right, low, high) = (Math.Min(left, x), Math.Max(right, x), Math.Min(low, y), Math.Max(high, y));
        var (step, middle) = ((high - low + 1f) / Tall, (left + right) / 2f);
        Texture shape = new(Wide, High, name: "Shape");
        for (var y = 0; y < High; y++)
            for (var x = 0; x < Wide; x++)
            {
                float covered = 0;
                const int parts = 4;
                for (var part = 0; part < parts * parts; part++)
                    covered += Covers(
                        (int)(middle + (x - Wide / 2f + (part % parts + .5f) / parts) * step),
                        (int)(low + (y - (High - Tall) / 2f + (part / parts + .5f) / parts) * step));
                shape.Pixels.AsSpan((y * Wide + x) * 4, 3).Fill((byte)(255 * (1 - covered / (parts * parts))));
                shape.Pixels[(y * Wide + x) * 4 + 3] = 255;
            }
        return shape;

        float Covers(int x, int y) =>
            x is < 0 or >= Fine || y is < 0 or >= Fine ? 0 : 1 - (bright[(y * Fine + x) * 4 + 1] - dark[(y * Fine + x) * 4 + 1]) / 255f;
    }
}
