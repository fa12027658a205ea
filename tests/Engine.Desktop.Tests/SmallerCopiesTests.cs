using Engine.Desktop.Rendering;

namespace Engine.Desktop.Tests;

public sealed class SmallerCopiesTests
{
    [Fact]
    public void Each_mipmap_pixel_is_the_mean_of_the_four_below_it()
    {
        byte[] colours = [0, 255, 10, 255, 4, 255, 20, 255, 8, 255, 30, 255, 12, 255, 40, 0];

        Assert.Equal([(1, 1, new byte[] { 6, 255, 25, 191 })], MipmapBuilder.Of(2, 2, colours, 4));
        Assert.Equal([(1, 1, new byte[] { 6 })], MipmapBuilder.Of(2, 2, [0, 4, 8, 12], 1));
    }

    [Fact]
    public void Mipmaps_of_any_texture_size_shrink_to_one_pixel() =>
        Assert.Equal([(2, 1), (1, 1)], MipmapBuilder.Of(5, 1, [1, 2, 3, 4, 5], 1).Select(static copy => (copy.Width, copy.Height)));
}
