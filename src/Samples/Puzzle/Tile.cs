using Content.Puzzle;

namespace Samples.Puzzle;

/// <summary>A cell of the board, with the stone that lies in it.</summary>
public sealed class Tile : Component
{
    /// <summary>Share by which a stone gets thicker with each doubling of its number.</summary>
    private const float Growth = .06f;

    private const float AppearSeconds = .2f, MergeSeconds = .18f, MergeSwell = .13f, MergeHop = .22f;

    /// <summary>Height from which a new stone drops.</summary>
    private const float AppearHeight = .9f;

    private MeshRenderer stone = null!;
    private int number;
    private double appeared = double.NegativeInfinity, merged = double.NegativeInfinity;

    public int Number
    {
        get => number;
        set
        {
            number = value;
            ApplyStyle(value);
        }
    }

    /// <summary>Where the stone lies while it isn't moving.</summary>
    public Vector3 Home { get; set; }

    /// <summary>Takes the stone from another cell, and merges it with one that lies here.</summary>
    public void Eat(Tile source)
    {
        if (number != 0) PlayMergeAnimation();
        Number += source.Number;
        source.Number = 0;
    }

    public void PlayMergeAnimation() => merged = Clock.Now;

    public void PlayAppearAnimation()
    {
        appeared = Clock.Now;
        Pose();
    }

    protected override void OnCreate()
    {
        stone = new SceneObject("Stone", Transform).Add<MeshRenderer>();
        (stone.Mesh, stone.Enabled) = (NumberStone.Mesh, false);
    }

    protected override void OnLateUpdate() => Pose();

    private void ApplyStyle(int value)
    {
        stone.Enabled = value != 0 && stone.Enabled;
        if (value == 0) return;
        if (NumberStone.Of(value) is { } look) (stone.Material, stone.Enabled) = (look, true);
        else Log.Error("Check the numbers that you pass to ApplyStyle!", this);
    }

    /// <summary>Animates the stone: a new one drops into its cell, and one that has just merged swells and hops.</summary>
    private void Pose()
    {
        if (!stone.Enabled) return;
        var appearance = Smooth.Ease(Math.Clamp((float)(Clock.Now - appeared) / AppearSeconds, 0, 1));
        var hop = MathF.Sin(MathF.PI * Math.Clamp((float)(Clock.Now - merged) / MergeSeconds, 0, 1));
        var width = (.35f + .65f * appearance) * (1 + MergeSwell * hop);
        stone.Transform.LocalScale = new(width, 1 + Growth * MathF.Log2(number), width);
        stone.Transform.LocalPosition = new(0, MergeHop * hop + AppearHeight * (1 - appearance), 0);
    }
}
