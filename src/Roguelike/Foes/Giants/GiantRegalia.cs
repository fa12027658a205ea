namespace Roguelike.Foes;

/// <summary>Gear that giants wear for their rank. A hurler carries his stones on his back.</summary>
public sealed class GiantRegalia : Component
{
    /// <summary>Name of the stones on a giant's back and in his hands, which keep their colour when he is tinted.</summary>
    public const string StoneName = "HurlerStone";

    private bool packed;

    public enum Kind : byte
    {
        None, Warlord, OneEyed, Elder, Hurler,
    }

    public SkinnedMeshRenderer? Body { get; set; }

    /// <summary>Gear of the warlord, the one-eyed and the elder.</summary>
    public SceneObject?[] RankGear { get; } = new SceneObject?[3];

    public Material? WarlordBody { get; set; }

    public Material? ElderBody { get; set; }

    public Kind Worn { get; private set; }

    public void Wear(Kind kind)
    {
        Worn = kind;
        if (kind == Kind.Hurler)
        {
            AddBackStones();
            return;
        }
        for (var slot = 0; slot < RankGear.Length; slot++)
        {
            // The first slot belongs to the first kind after None.
            var gear = RankGear[slot];
            if (gear != null) gear.SetActive((int)kind == slot + 1);
        }
        var skin = kind == Kind.Elder ? ElderBody : WarlordBody;
        if (kind != Kind.None && Body != null && skin is not null) Body.Material = skin;
        // Great bosses, who are elders too, keep their own names.
        if (kind == Kind.Elder && Owner.GetInChildren<WoundBar>(includeInactive: true) is { BossName: "" } wounds)
            wounds.BossName = UlmarGiant.ElderName;
    }

    private void AddBackStones()
    {
        if (packed || JuiceKit.BoulderMesh is null) return;
        packed = true;
        var hand = Transform.Descendant("RightHand");
        if (hand != null)
            foreach (var held in hand.Owner.GetAllInChildren<MeshRenderer>(includeInactive: true)) held.Enabled = false;
        Transform spine = Transform.Descendant("Spine02").OrNull() ?? Transform, hips = Transform.Descendant("Hips").OrNull() ?? Transform;
        // The renderer's own bounds leave room for every pose, so they don't tell how tall the giant is.
        var height = Body != null && Body.Mesh is { } skin ? skin.Bounds.Size.Y * Body.Transform.Scale.Y : 4;
        Vector3 forward = Transform.Forward * height, right = Transform.Right * height, up = Transform.Up * height;
        var backPlace = spine.Position - forward * .22f + up * .05f;
        // Unlike a boulder's own material, a body's thins out while the giant hides the hero.
        Material rock = new(AnimatedBody.Skin) { Colour = JuiceKit.BoulderMaterial!.Colour },
            sack = new(AnimatedBody.Skin) { Colour = new(.42f, .3f, .18f) };
        Pack(spine, backPlace, new(.186f, .234f, .15f), sack);
        Pack(spine, backPlace + up * .15f + right * .07f, new(.14f), rock);
        Pack(spine, backPlace + up * .13f - right * .08f, new(.12f), rock);
        Pack(hips, hips.Position + right * .13f + forward * .05f, new(.07f), rock);
        Pack(hips, hips.Position - right * .13f + forward * .05f, new(.065f), rock);
        Log.Info($"[GiantRegalia] hurler stones packed on {Name}: height {height:0.0} m");

        // Fastens a stone to a bone, at a place in the world. Its size is a share of the giant's height.
        void Pack(Transform bone, Vector3 at, Vector3 size, Material material)
        {
            var metres = size * height;
            SceneObject stone = new(StoneName);
            var renderer = stone.Add<MeshRenderer>();
            renderer.Mesh = JuiceKit.BoulderMesh;
            renderer.Material = material;
            stone.Transform.Position = at;
            stone.Transform.Rotation = bone.Rotation * Rotations.Euler(300 * metres.X, 700 * metres.Y, 0);
            stone.Transform.SetParent(bone);
            stone.Transform.LocalScale = metres / bone.Scale;
        }
    }
}
