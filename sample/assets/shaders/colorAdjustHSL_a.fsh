// Gives figures that share their pictures colours of their own. All shifts are 0 at start.
varying vec2 v_texCoord;
varying vec4 v_fragmentColor;
uniform sampler2D u_texture;
uniform sampler2D u_mask;

uniform float u_dH;       // degrees
uniform float u_dS;       // -1 to 1, as the next one
uniform float u_dL;
uniform vec3 chg_color;   // with a distance above 0 only colours as near as that to this one are shifted
uniform float _distance;
uniform float u_iRed;     // added at the end, of 255
uniform float u_iGreen;
uniform float u_iBlue;

vec3 hslOf(vec3 rgb) {
    float most = max(rgb.r, max(rgb.g, rgb.b));
    float least = min(rgb.r, min(rgb.g, rgb.b));
    float range = most - least;
    float lightness = (most + least) / 2.0;
    if (range == 0.0) return vec3(0.0, 0.0, lightness);
    float sixth = most == rgb.r ? (rgb.g - rgb.b) / range : most == rgb.g ? 2.0 + (rgb.b - rgb.r) / range
                                                                          : 4.0 + (rgb.r - rgb.g) / range;
    return vec3(sixth * 60.0, range / (1.0 - abs(2.0 * lightness - 1.0)), lightness);
}

vec3 rgbOf(vec3 hsl) {
    vec3 full = clamp(abs(mod(hsl.x / 60.0 + vec3(0.0, 4.0, 2.0), 6.0) - 3.0) - 1.0, 0.0, 1.0);
    return hsl.z + (full - 0.5) * hsl.y * (1.0 - abs(2.0 * hsl.z - 1.0));
}

void main() {
    vec4 picture = texture2D(u_texture, v_texCoord) * texture2D(u_mask, v_texCoord).r;
    vec3 color = picture.rgb / max(picture.a, 0.001);
    if (_distance <= 0.0 || distance(color, chg_color) <= _distance) {
        vec3 hsl = hslOf(color);
        color = rgbOf(vec3(hsl.x + u_dH, clamp(hsl.yz + vec2(u_dS, u_dL), 0.0, 1.0)));
    }
    color = clamp(color + vec3(u_iRed, u_iGreen, u_iBlue) / 255.0, 0.0, 1.0);
    gl_FragColor = vec4(color * picture.a, picture.a) * v_fragmentColor;
}
