using System.Numerics;

namespace Content.Bodies;

/// <summary>The few colours that all bodies are made of. Teal marks heroes, ochre and burgundy their kin.</summary>
public static class Dyes
{
    public static readonly Vector3 Teal = Hex(0x1d6a70);
    public static readonly Vector3 Ochre = Hex(0x94703c);
    public static readonly Vector3 Burgundy = Hex(0x4c2a2c);
    public static readonly Vector3 Charcoal = Hex(0x3b3a3d);
    public static readonly Vector3 Bone = Hex(0xd8c8a4);
    public static readonly Vector3 Wool = Hex(0x857a68);
    public static readonly Vector3 Felt = Hex(0x4a4036);
    public static readonly Vector3 Leather = Hex(0x4b3728);
    public static readonly Vector3 DarkLeather = Hex(0x2c1f18);

    public static readonly Vector3 BrownFur = Hex(0x32271f);
    public static readonly Vector3 PaleFur = Hex(0xcfc3ae);
    public static readonly Vector3 DarkHair = Hex(0x2a1d16);
    public static readonly Vector3 RedHair = Hex(0x6b3d22);
    public static readonly Vector3 GreyHair = Hex(0x7d7468);
    public static readonly Vector3 Skin = Hex(0xb07c5c);
    public static readonly Vector3 ColdSkin = Hex(0x55646c);
    public static readonly Vector3 Eye = Hex(0x14100e);

    public static readonly Vector3 Steel = Hex(0xaeb4b8);
    public static readonly Vector3 Iron = Hex(0x5c5f63);
    public static readonly Vector3 Bronze = Hex(0xb9853f);
    public static readonly Vector3 Wood = Hex(0x6b4a2e);
    public static readonly Vector3 Stone = Hex(0x706a74);
    public static readonly Vector3 Moss = Hex(0x67604a);

    /// <summary>Returns a dye bleached by the sun: it loses a share of its colour and keeps its lightness.</summary>
    public static Vector3 Faded(Vector3 dye, float share) =>
        Vector3.Lerp(dye, new(Vector3.Dot(dye, new(.3f, .59f, .11f))), share);

    public static Vector3 Hex(int rgb) => new Vector3(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255) / 255;
}
