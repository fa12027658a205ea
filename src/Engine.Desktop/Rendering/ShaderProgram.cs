using System.Numerics;
using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>One compiled variant of a shader, and the values it last got.</summary>
internal sealed unsafe class ShaderProgram
{
    /// <summary>Texture unit of the sun's shadow map; a shader's own textures follow.</summary>
    public const int ShadowUnit = 0;

    private readonly GL gl;
    private readonly string name;
    private readonly Shader? shader;
    private readonly uint program, vertexShader, fragmentShader;
    private readonly Dictionary<string, int> locations = [];
    private bool? isUsable;
    private Slot[] slots = [];
    private int placementLocation;
    private ValueBlock? lastMaterial;
    private int lastVersion, lastGlobals;

    /// <summary>Begins to compile a shader. Many drivers do that on threads of their own.</summary>
    /// <param name="shader">Supplies the defaults of values that aren't set.</param>
    /// <param name="switches">Lines that go before the source.</param>
    public ShaderProgram(GL gl, string name, Shader? shader, string switches, string source)
    {
        Stages.Answer?.Invoke();
        using var timing = Profiler.Section(Profiler.Compiling);
        (this.gl, this.name, this.shader) = (gl, name, shader);
        program = gl.CreateProgram();
        var head = "#version 330 core\n" + switches;
        vertexShader = Compile(ShaderType.VertexShader, head + "#define VERTEX\n" + source);
        fragmentShader = Compile(ShaderType.FragmentShader, head + "#define FRAGMENT\n" + source);
        gl.LinkProgram(program);
    }

    /// <summary>Kinds of uniforms. A row is an array of vectors.</summary>
    private enum Form { Number, Pair, Triple, Four, Row, Matrix, Texture }

    /// <summary>Whether the shader has no fault. The first call waits until the driver has compiled it.</summary>
    public bool IsUsable => isUsable ??= Finish();

    public void Use() => gl.UseProgram(IsUsable ? program : 0);

    /// <summary>Returns the location of a uniform in the renderer's own programs, which OpenGL is asked for once.</summary>
    public int LocationOf(string uniform)
    {
        if (!locations.TryGetValue(uniform, out var place)) locations[uniform] = place = gl.GetUniformLocation(program, uniform);
        return place;
    }

    public void SetPlacement(in Matrix4x4 place)
    {
        fixed (Matrix4x4* first = &place) gl.UniformMatrix4(placementLocation, 1, false, (float*)first);
    }

    /// <summary>
    /// Sets the values of the shader in use: those of the drawn thing itself, else of its material, else the global ones, else the
    /// shader's defaults.
    /// </summary>
    public void Apply(TextureUnits textures, Material material, ValueBlock? overrides)
    {
        var (values, globals) = (material.Values, ShaderGlobals.Values);
        var isUnchanged = overrides is null && ReferenceEquals(values, lastMaterial)
            && values.Version == lastVersion && globals.Version == lastGlobals;
        (lastMaterial, lastVersion, lastGlobals) = (overrides is null ? values : null, values.Version, globals.Version);
        for (var i = 0; i < slots.Length; i++)
        {
            ref var slot = ref slots[i];
            if (isUnchanged && slot.Form != Form.Texture) continue;
            ref readonly var value = ref (overrides ?? values).Find(slot.Id, out var found);
            if (!found && overrides is not null) value = ref values.Find(slot.Id, out found);
            var isGlobal = !found;
            if (isGlobal) value = ref globals.Find(slot.Id, out found);
            if (slot.Form == Form.Texture) textures.Bind(slot.Unit, (found ? value.Texture : null) ?? Texture.White);
            else if (slot.Form is Form.Row or Form.Matrix)
            {
                // Global rows, such as the places of people among the plants, are sent once a frame and not once a plant.
                var version = isGlobal ? globals.Version : -1;
                if (isGlobal && slot.GlobalVersion == version) continue;
                slot.GlobalVersion = version;
                SetRow(slot, found ? value.Row : null);
            }
            else SetNumbers(ref slot, found ? value.Numbers : slot.Default);
        }
    }

    private void SetNumbers(ref Slot slot, Vector4 numbers)
    {
        if (slot.Known && slot.Last == numbers) return;
        (slot.Known, slot.Last) = (true, numbers);
        switch (slot.Form)
        {
            case Form.Number: gl.Uniform1(slot.Location, numbers.X); break;
            case Form.Pair: gl.Uniform2(slot.Location, numbers.X, numbers.Y); break;
            case Form.Triple: gl.Uniform3(slot.Location, numbers.X, numbers.Y, numbers.Z); break;
            default: gl.Uniform4(slot.Location, numbers.X, numbers.Y, numbers.Z, numbers.W); break;
        }
    }

    private void SetRow(in Slot slot, Vector4[]? row)
    {
        if (row is null) return;
        fixed (Vector4* first = row)
            if (slot.Form == Form.Matrix) gl.UniformMatrix4(slot.Location, 1, false, (float*)first);
            else gl.Uniform4(slot.Location, (uint)Math.Min(row.Length, slot.Length), (float*)first);
    }

    private bool Finish()
    {
        Stages.Answer?.Invoke();
        using var timing = Profiler.Section(Profiler.Compiling);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
        {
            Log.Error($"The shader \"{name}\" has a fault: "
                + gl.GetShaderInfoLog(vertexShader) + gl.GetShaderInfoLog(fragmentShader) + gl.GetProgramInfoLog(program));
            return false;
        }
        var block = gl.GetUniformBlockIndex(program, "Scene");
        if (block != uint.MaxValue) gl.UniformBlockBinding(program, block, 0);
        gl.UseProgram(program);
        placementLocation = gl.GetUniformLocation(program, "placement");
        var shade = gl.GetUniformLocation(program, "shade");
        if (shade >= 0) gl.Uniform1(shade, ShadowUnit);
        if (shader is not null) slots = FindSlots(shader);
        return true;
    }

    private Slot[] FindSlots(Shader shader)
    {
        List<Slot> found = [];
        var unit = ShadowUnit + 1;
        for (uint i = 0; i < gl.GetProgram(program, ProgramPropertyARB.ActiveUniforms); i++)
        {
            var name = gl.GetActiveUniform(program, i, out var length, out var type);
            var location = gl.GetUniformLocation(program, name);
            if (location < 0 || name is "placement" or "shade") continue;
            Form? form = type switch
            {
                UniformType.Float => Form.Number,
                UniformType.FloatVec2 => Form.Pair,
                UniformType.FloatVec3 => Form.Triple,
                UniformType.FloatVec4 => length > 1 ? Form.Row : Form.Four,
                UniformType.FloatMat4 => Form.Matrix,
                UniformType.Sampler2D or UniformType.UnsignedIntSampler2D => Form.Texture,
                _ => null,
            };
            if (form is null)
            {
                Log.Error($"The shader \"{shader.Name}\" can't have a value \"{name}\" of the type {type}.");
                continue;
            }
            PropertyId id = name.Split('[')[0];
            Slot slot = new() { Location = location, Form = form.Value, Id = id, Length = length, Default = shader.Default(id) };
            if (form == Form.Texture) gl.Uniform1(location, slot.Unit = unit++);
            found.Add(slot);
        }
        return [.. found];
    }

    private uint Compile(ShaderType type, string source)
    {
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, source);
        gl.CompileShader(shader);
        gl.AttachShader(program, shader);
        // It stays until the program is deleted.
        gl.DeleteShader(shader);
        return shader;
    }

    /// <summary>A uniform that materials set, and what it was last set to.</summary>
    private struct Slot
    {
        public int Location;
        /// <summary>Number of entries in an array, else 1.</summary>
        public int Length;
        /// <summary>The texture unit of a texture.</summary>
        public int Unit;
        /// <summary>Version of the global values from which a row was last sent; -1 if it came from elsewhere.</summary>
        public int GlobalVersion;
        public Form Form;
        public PropertyId Id;
        public Vector4 Default;
        /// <summary>The numbers that OpenGL has; they count only once <see cref="Known"/> is true.</summary>
        public Vector4 Last;
        public bool Known;
    }
}
