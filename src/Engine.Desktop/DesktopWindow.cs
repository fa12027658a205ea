using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Desktop.Rendering;
using Engine.Graphics;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// The program's window with everything that draws into it, on the main thread. A process can open only one, since meshes, textures
/// and shaders stay bound to it.
/// </summary>
public sealed unsafe partial class DesktopWindow : IDisposable
{
    private const string Offscreen = "offscreen";

    /// <summary>The window library's value for OpenGL's core profile, which lacks outdated functions.</summary>
    private const int CoreProfile = 1;

    /// <summary>The window library's flag for a forward-compatible context; Macs offer OpenGL 3.3 in no other.</summary>
    private const int ForwardCompatible = 2;

    /// <summary>Dots an inch of a screen that shows everything unscaled.</summary>
    private const int UnscaledDpi = 96;

    private const SDL_WindowFlags Flags =
        SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;

    /// <summary>
    /// Time after which the desktop gets an answer in the middle of a frame. Some desktops ask whenever the player clicks or types, and wait
    /// for 5 s.
    /// </summary>
    private static readonly TimeSpan MaxSilence = TimeSpan.FromSeconds(1);

    private static bool wasOpened;

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private readonly GraphicsDevice device;
    private readonly bool offscreen;

    /// <summary>The connection to a Wayland desktop; 0 on any other.</summary>
    private readonly nint waylandDisplay;

    /// <summary>When the desktop last got an answer, in the ticks of <see cref="Stopwatch"/>.</summary>
    private long answeredAt;

    /// <param name="offscreen">Draws without any display, as the environment variable SDL_VIDEO_DRIVER=offscreen does, too.</param>
    /// <exception cref="GraphicsException">There is no display or no OpenGL 3.3.</exception>
    /// <exception cref="InvalidOperationException">This process has already opened a window.</exception>
    public DesktopWindow(string title, int width, int height, bool offscreen = false)
    {
        // What the first one has drawn would call its OpenGL, which may be unloaded by now, and the process would crash.
        if (wasOpened) throw new InvalidOperationException("A process can open only one window, and this one already has.");
        // Without this the task list and the sound mixer show the name of the program that runs the game.
        SDL_SetAppMetadata(title, null, title.ToLowerInvariant());
        if (offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, Offscreen, SDL_HintPriority.SDL_HINT_OVERRIDE);
        // On Wayland desktops of before 2025 SDL would choose X11, where it misreads the mouse: the view would hardly turn.
        // The last driver is for machines without a desktop.
        else if (OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "wayland,x11,kmsdrm"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new GraphicsException(
                $"There is no display to open a window on ({SDL_GetError()}); set SDL_VIDEO_DRIVER=offscreen to run without one.");
        this.offscreen = SDL_GetCurrentVideoDriver() == Offscreen;
        if (SDL_GetCurrentVideoDriver() == "x11")
        {
            DisplayConnection.Watch();
            TakenKeyboard.Watch();
        }
        Ask(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        Ask(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        Ask(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, CoreProfile);
        Ask(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, ForwardCompatible);
        Ask(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        // A finished picture isn't opaque everywhere. Wayland desktops would mix what lies behind the window into it.
        Ask(SDL_GLAttr.SDL_GL_ALPHA_SIZE, 0);
        if (!this.offscreen) (width, height) = FitToScreen(width, height);
        window = SDL_CreateWindow(title, width, height, Flags);
        if (window != null) context = SDL_GL_CreateContext(window);
        if (context == null)
        {
            var reason = SDL_GetError();
            if (window != null) SDL_DestroyWindow(window);
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw new GraphicsException(
                $"The game needs OpenGL 3.3, which this graphics driver doesn't offer ({reason})"
                + (OperatingSystem.IsLinux() ? "; set LIBGL_ALWAYS_SOFTWARE=1 to let the processor draw instead." : "."));
        }
        wasOpened = true;
        waylandDisplay = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WAYLAND_DISPLAY_POINTER, 0);
        if (!this.offscreen) MakeRoomForFrame(height);
        Measure();
        UpdateFrameRate();
        Gl = GL.GetApi(static name => SDL_GL_GetProcAddress(name));
        device = new(Gl, Screen.Width, Screen.Height, hasWindow: !this.offscreen) { Present = Present };
        Device.Current = device;
        (Stages.Draw, Stages.Show, Stages.Answer) = (Draw, device.Show, Answer);
        Screen.ResizeHandler = Resize;
        RenderSettings.IsSoftware = device.IsSoftware;
        if (device.IsSoftware) RenderSettings.Quality = RenderSettings.Quality.Reduced();

        static void Ask(SDL_GLAttr attribute, int value) => SDL_GL_SetAttribute(attribute, value);
    }

    /// <summary>Raised for every event of the window system and of all input devices, before the frame that it belongs to.</summary>
    public event Action<SDL_Event>? Event;

    /// <summary>Raised after the events and before the game's frame.</summary>
    public event Action? BeforeFrame;

    public GL Gl { get; }

    /// <summary>The native window, for input and text fields.</summary>
    public SDL_Window* Handle => window;

    /// <summary>Triangles and draw calls of the last frame.</summary>
    public (int Triangles, int Draws) Work => (device.Triangles, device.Draws);

    /// <summary>Whether the system's C library is glibc. With musl, as on Alpine, the window library can be loaded, but then crashes.</summary>
    private static bool HasGlibc => NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "gnu_get_libc_version", out _);

    /// <summary>Opens a window, or ends the program with one sentence that says why none can be opened.</summary>
    public static DesktopWindow Open(string title, int width, int height, bool offscreen = false)
    {
        try
        {
            if (OperatingSystem.IsLinux() && !HasGlibc) throw new DllNotFoundException();
            DesktopWindow window = new(title, width, height, offscreen);
            OwnConsole.Close();
            return window;
        }
        catch (Exception reason) when (reason is GraphicsException or DllNotFoundException)
        {
            Console.Error.WriteLine(reason is DllNotFoundException unloaded ? Explain(unloaded) : reason.Message);
            if (reason is GraphicsException && OwnConsole.IsOpen)
                SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, reason.Message, null);
            Environment.Exit(1);
            throw;
        }
    }

    /// <summary>Returns what a player is told when the window library can't be loaded.</summary>
    internal static string Explain(DllNotFoundException unloaded)
    {
        // .NET names every place where it looked for the library, each with the system's answer. Only that for an existing file tells the reason.
        var answer = Array.Find(unloaded.Message.Split('\n'), static line => File.Exists(line.Split(": ")[0]));
        return $"The library that opens windows can't be loaded{(answer is null ? "" : $": {answer}")}. On Linux it needs glibc 2.34 or later: "
            + "Debian 12, Ubuntu 22.04 or newer, but not Alpine.";
    }

    /// <summary>
    /// Enlarges the window by the screen's content scale. If that doesn't fit, the window takes all usable room, so that no part of it
    /// is hidden.
    /// </summary>
    private static (int Width, int Height) FitToScreen(int width, int height)
    {
        var display = SDL_GetPrimaryDisplay();
        if (SDL_GetDisplayContentScale(display) is > 1 and var scale) (width, height) = ((int)(width * scale), (int)(height * scale));
        SDL_Rect usable;
        return SDL_GetDisplayUsableBounds(display, &usable) && usable is { w: > 0, h: > 0 } && (usable.w < width || usable.h < height)
            ? (usable.w, usable.h) : (width, height);
    }

    /// <summary>Shrinks a window that doesn't fit with its title bar, so that the picture's lowest part doesn't lie behind a panel.</summary>
    private void MakeRoomForFrame(int wantedHeight)
    {
        int top, left, bottom, right, width, height, x, y;
        SDL_Rect usable;
        SDL_SyncWindow(window);
        SDL_GetWindowSize(window, &width, &height);
        // KDE on X11 maximises such a window, but only in height. As soon as the player moves it, it would shrink to a strip.
        if (height < wantedHeight && SDL_GetCurrentVideoDriver() == "x11"
            && (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) == 0)
        {
            SDL_RestoreWindow(window);
            SDL_SetWindowSize(window, width, wantedHeight);
            SDL_SyncWindow(window);
        }
        if (!SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) || !SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &usable))
            return;
        SDL_GetWindowSize(window, &width, &height);
        SDL_GetWindowPosition(window, &x, &y);
        var (maxWidth, maxHeight) = (usable.w - left - right, usable.h - top - bottom);
        if (maxWidth <= 0 || maxHeight <= 0) return;
        if (width > maxWidth || height > maxHeight) SDL_SetWindowSize(window, Math.Min(width, maxWidth), Math.Min(height, maxHeight));
        // Windows places the picture without regard to the title bar, which then can lie above the screen.
        if (x < usable.x + left || y < usable.y + top) SDL_SetWindowPosition(window, Math.Max(x, usable.x + left), Math.Max(y, usable.y + top));
    }

    /// <summary>Runs the game until it quits, and returns its exit code.</summary>
    public int Run()
    {
        while (Game.ExitCode is null) Step();
        return Game.ExitCode.Value;
    }

    /// <summary>Runs one frame: events, the game, the picture.</summary>
    public void Step()
    {
        Pump();
        BeforeFrame?.Invoke();
        Game.Step();
        if (!device.IsSoftware) device.Show();
        WaitForTurn();
    }

    /// <summary>Changes the window's size. Where the window system refuses, the picture gets that size all the same.</summary>
    public void Resize(int width, int height)
    {
        if (IsFullScreen) SetFullScreen(false);
        SDL_SetWindowSize(window, width, height);
        SDL_SyncWindow(window);
        Measure();
        if (offscreen) (Screen.Width, Screen.Height) = (width, height);
        device.Resize(Screen.Width, Screen.Height);
    }

    /// <summary>Sets the picture that task lists and title bars show for the program.</summary>
    /// <param name="pixels">Red, green, blue and alpha, the top row first.</param>
    public void SetIcon(int width, int height, byte[] pixels)
    {
        fixed (byte* first = pixels)
        {
            var icon = SDL_CreateSurfaceFrom(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)first, width * 4);
            SDL_SetWindowIcon(window, icon);
            SDL_DestroySurface(icon);
        }
    }

    /// <summary>Waits until everything is drawn, so that a measurement means something.</summary>
    public void Finish() => device.Finish();

    public void Dispose()
    {
        (Stages.Draw, Stages.Show, Stages.Answer, Screen.ResizeHandler) = (null, null, null, null);
        Device.Current = null;
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>Handles everything that the window system has reported since the last frame.</summary>
    private void Pump()
    {
        answeredAt = Stopwatch.GetTimestamp();
        TakenKeyboard.Tell(window);
        SDL_Event message;
        while (SDL_PollEvent(&message))
        {
            switch (message.Type)
            {
                case SDL_EventType.SDL_EVENT_KEY_DOWN when SwitchesFullScreen(message.key):
                    if (message.key.repeat) continue;
                    // The window system tells the new size only after the next frame. None may be shown in the old size.
                    device.Show();
                    SetFullScreen(!IsFullScreen);
                    AdoptSize();
                    continue;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED: AdoptSize(); break;
                case SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED: Measure(); break;
                case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED or SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED: UpdateFrameRate(); break;
                case SDL_EventType.SDL_EVENT_QUIT: Game.Quit(); break;
            }
            Event?.Invoke(message);
        }
    }

    /// <summary>
    /// Answers the desktop in a frame that lasts long. Otherwise the desktop would say that the game doesn't respond, and offer to end it. All
    /// events are kept for the next frame.
    /// </summary>
    private void Answer()
    {
        if (Stopwatch.GetElapsedTime(answeredAt) < MaxSilence) return;
        SDL_PumpEvents();
        answeredAt = Stopwatch.GetTimestamp();
    }

    /// <summary>Draws in the window's new size. Without a display only the program itself changes the size.</summary>
    private void AdoptSize()
    {
        if (offscreen) return;
        Measure();
        device.Resize(Screen.Width, Screen.Height);
    }

    /// <summary>Tells the game the picture's size, the area that nothing covers, and the screen's density.</summary>
    private void Measure()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        (Screen.Width, Screen.Height) = (Math.Max(1, width), Math.Max(1, height));
        SDL_Rect safe;
        var density = SDL_GetWindowPixelDensity(window);
        Screen.SafeArea = SDL_GetWindowSafeArea(window, &safe)
            ? new(safe.x * density, Screen.Height - (safe.y + safe.h) * density, safe.w * density, safe.h * density)
            : new(0, 0, Screen.Width, Screen.Height);
        Screen.Dpi = SDL_GetWindowDisplayScale(window) * UnscaledDpi;
    }
}
