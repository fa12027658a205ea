namespace Battlefield.Hud;

/// <summary>Tall screens show two rows of purchases.</summary>
public static class PurchaseTrayLayout
{
    public static float Height(int width, int height) => RowCount(width, height) == 2 ? 400 : 208;

    public static int RowCount(int width, int height) => width * 1.5f <= height ? 2 : 1;
}
