using System.Security.Cryptography;
using System.Text;

namespace Varrow.Accounts;

/// <summary>
/// Keeps tokens among the preferences, encrypted. The key is in a file beside them that only the player can read, so the preferences
/// alone don't reveal the tokens.
/// </summary>
public static class SessionTokenStore
{
    /// <summary>Sizes in bytes. A stored token is its nonce, its tag and the encrypted text, one after the other.</summary>
    private const int KeySize = 32, NonceSize = 12, TagSize = 16;

    private static string KeyFile => Path.Combine(Path.GetDirectoryName(Preferences.File)!, "account.key");

    /// <summary>Reads a token. Returns false when there is none, or when this device's key doesn't decrypt it.</summary>
    public static bool TryRead(string key, out string value)
    {
        value = "";
        if (!Preferences.Has(key)) return false;
        try
        {
            var stored = Convert.FromBase64String(Preferences.GetString(key)).AsSpan();
            if (stored.Length < NonceSize + TagSize || ReadKey() is not { } secret) return false;
            var plain = new byte[stored.Length - NonceSize - TagSize];
            using AesGcm cipher = new(secret, TagSize);
            cipher.Decrypt(
                stored[..NonceSize], stored[(NonceSize + TagSize)..], stored.Slice(NonceSize, TagSize), plain, Encoding.UTF8.GetBytes(key));
            value = Encoding.UTF8.GetString(plain);
            return !string.IsNullOrWhiteSpace(value);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or CryptographicException or FormatException)
        {
            return false;
        }
    }

    /// <summary>Encrypts a token and puts it among the preferences, which the caller must save.</summary>
    /// <exception cref="IOException">There is no key, and none can be created.</exception>
    public static void Write(string key, string value)
    {
        var plain = Encoding.UTF8.GetBytes(value);
        var stored = new byte[NonceSize + TagSize + plain.Length];
        var nonce = stored.AsSpan(0, NonceSize);
        RandomNumberGenerator.Fill(nonce);
        using AesGcm cipher = new(ReadKey() ?? MakeKey(), TagSize);
        // The token's name is part of the encryption, so no token can be passed off as the other.
        cipher.Encrypt(nonce, plain, stored.AsSpan(NonceSize + TagSize), stored.AsSpan(NonceSize, TagSize), Encoding.UTF8.GetBytes(key));
        Preferences.SetString(key, Convert.ToBase64String(stored));
    }

    private static byte[]? ReadKey() => File.Exists(KeyFile) && File.ReadAllBytes(KeyFile) is { Length: KeySize } key ? key : null;

    private static byte[] MakeKey()
    {
        var key = RandomNumberGenerator.GetBytes(KeySize);
        var temporaryFile = $"{KeyFile}.{Environment.ProcessId}";
        FileStreamOptions options = new() { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        Directory.CreateDirectory(Path.GetDirectoryName(KeyFile)!);
        File.Delete(temporaryFile);
        using (FileStream file = new(temporaryFile, options)) file.Write(key);
        File.Move(temporaryFile, KeyFile, overwrite: true);
        return key;
    }
}
