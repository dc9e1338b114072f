/*
 * Both materials share one vertex stage and one block of fragment inputs, and each adds only its
 * own main. The vertex stage passes on a smooth direction and a flat facet normal, and the
 * fragment code mixes the two. Smoke is lit and takes its alpha from the particle, while Fire
 * ignores sun and lamps and writes an alpha of 1.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>How smoke and fire are painted.</summary>
internal static class EffectMaterials
{
    /// <summary>
    /// A w of 1 lets the joint's translation move the position. A w of 0 leaves it out, so vRound
    /// is the direction from the mesh's own origin, as on a ball.
    /// </summary>
    private const string Vertex = Shaders.Jointed + """

        out vec3 vWorld;
        out vec3 vRound;
        flat out vec3 vNormal;
        out vec3 vLocal;
        flat out vec4 vColour;
        void main() {
            mat3x4 part = Joint(int(aFirst.x));
            vLocal = aPosition;
            vWorld = vec4(aPosition, 1) * part;
            vRound = vec4(aPosition, 0) * part;
            vNormal = vec4(aNormal, 0) * part;
            vColour = vec4(Linear(Unpack(aFirst.y)), aFirst.z);
            gl_Position = uClipFromWorld * vec4(vWorld, 1);
        }
        """;

    /// <summary>
    /// Names and types must match the outputs of Vertex, or the program does not link.
    /// </summary>
    private const string Inputs = Shaders.Light + """

        in vec3 vWorld;
        in vec3 vRound;
        in vec3 vLocal;
        flat in vec3 vNormal;
        flat in vec4 vColour;
        out vec4 oColour;

        """;

    /// <summary>
    /// Static fields are set in the order of the text, so this must stay above Smoke and Fire,
    /// which would otherwise get null.
    /// </summary>
    private static readonly (string, float)[] values = [("Colour", 0xFFFFFF), ("Opacity", 1)];

    /// <summary>Smoke looks half round, half faceted, and gets thinner towards its edges.</summary>
    internal static readonly Material Smoke = new(Vertex, Inputs + """
        void main() {
            vec3 round = normalize(vRound), normal = normalize(mix(round, normalize(vNormal), 0.5));
            float thick = smoothstep(0.02, 0.62, dot(round, normalize(uCamera.xyz - vWorld)));
            float sun = smoothstep(-0.5, 0.9, dot(normal, uToSun.xyz)) * Sunlit(vWorld, round, max(0.0, dot(round, uToSun.xyz)));
            vec3 light = uSun.rgb * sun * 0.85 + mix(uGround.rgb, uSky.rgb, normal.y * 0.5 + 0.5) + LampLight(vWorld, normal);
            oColour = vec4(Finish(Hazy(vColour.rgb * light, vWorld)).rgb, vColour.a * thick);
        }
        """) { IsGlass = true, Values = values };

    /// <summary>Fire is brightest at the bottom and where it is thickest.</summary>
    internal static readonly Material Fire = new(Vertex, Inputs + """
        void main() {
            float thick = max(0.0, dot(normalize(mix(normalize(vRound), normalize(vNormal), 0.6)), normalize(uCamera.xyz - vWorld)));
            float hot = thick * thick * smoothstep(0.55, -0.35, vLocal.y);
            vec3 colour = mix(vColour.rgb * (0.55 + 0.75 * thick), vColour.rgb * 1.6 + vec3(0.35, 0.24, 0.06) * vColour.r, hot);
            oColour = vec4(Finish(colour * 1.25).rgb, 1);
        }
        """) { Values = values };
}
