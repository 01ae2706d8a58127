/*
 * Times a tick and a draw of about 10,000 particles in ParticleSystemExt, against loops that do
 * the same arithmetic on flat arrays. Running builds an effect from XML text, gives it its picture
 * and starts its node; from then on the director's scheduler moves it. That scheduler is shared by
 * the whole process, so Running takes its node out again on destruction, before another benchmark
 * ticks. Flat repeats the effect's motion and fading by hand, and its draw benchmark turns the
 * arrays into quads in each pass, as a visit of the node must.
 */
#include <benchmark/benchmark.h>

#include <cmath>
#include <cstdlib>
#include <numbers>
#include <vector>

#include "bench/support/allocations.h"
#include "engine/gl/batch.h"
#include "engine/gl/program.h"
#include "engine/gl/state.h"
#include "engine/run/director.h"
#include "kxtek/base/strings.h"
#include "kxtek/graphics/brick_forms.h"
#include "kxtek/particles/appearance.h"
#include "kxtek/particles/effect.h"
#include "kxtek/particles/particle_system.h"
#include "kxtek/particles/template_element.h"
#include "kxtek/resource/res_manager.h"
#include "kxtek/resource/resource_unit.h"
#include "kxtek/texture/texture_2d_ext.h"

// 10,000 particles that drift, fade, shrink and turn, beside a plain loop with the same arithmetic over flat arrays.

namespace {

// Must agree with the 10000 in kEffect. The flat drawing also needs four vertices per particle to
// be reachable by 16-bit indices, which allows 16,384 particles at most.
constexpr int kCount = 10000;
constexpr float kLife = 4000;  // ticks; nobody dies meanwhile

// Flat::tick has the same course written out: alpha and scale go from 1 to 0.5 and the spin makes
// one turn over the life. BM_ParticleTickWithBirths edits this text by searching for exact pieces
// of it, so a change of spelling here must be made there too.
constexpr const char* kEffect = R"(<a><com.vard.rpg.template.TEffect><particles><layers><layer>
<appearance class="com.vard.rpg.particle.ParticleAppearanceType$DisplayNodeImage">
<cpj__sprite__name>motes</cpj__sprite__name><cpj__image__id>3</cpj__image__id></appearance>
<origin__shape class="com.v2q.display.particle.OriginShape$Rectangle"><x>0</x><y>0</y><w>960</w><h>640</h></origin__shape>
<origin__scale__x>1</origin__scale__x><origin__scale__y>1</origin__scale__y>
<particle__min__age>4000</particle__min__age><particle__max__age>4000</particle__max__age>
<particles__per__frame>10000</particles__per__frame><particles__capacity>10000</particles__capacity>
<is__local__coordinate>true</is__local__coordinate>
<spawn__angle__range>3.14</spawn__angle__range><spawn__velocity>0.01</spawn__velocity><spawn__damp>0.999</spawn__damp>
<timeline>
<start><position>0</position><enable__alpha>true</enable__alpha><alpha>1</alpha><enable__size>true</enable__size>
<scale__x>1</scale__x><scale__y>1</scale__y><enable__spin>true</enable__spin><spin>0</spin></start>
<end><position>1</position><enable__alpha>true</enable__alpha><alpha>0.5</alpha><enable__size>true</enable__size>
<scale__x>0.5</scale__x><scale__y>0.5</scale__y><enable__spin>true</enable__spin><spin>6.28</spin></end>
</timeline></layer></layers></particles></com.vard.rpg.template.TEffect></a>)";

/// A running effect whose pool is full.
class Running {
  public:
    // The parsed document is a temporary and is gone once effect_ has been initialised.
    explicit Running(const std::string& effect = kEffect)
        : effect_(TemplateElement(XMLNode::parseFromText(effect).get())), unit_(resources_.addResource(kMotes)) {
        // The layer gets its picture before the node is made from the effect.
        effect_.getLayers()[0]->appearance()->bind(unit_);
        node = ParticleSystemExt::node(effect_);
        node->onEnter();
        node->generate(nullptr);
    }
    ~Running() { node->onExit(); }
    [[nodiscard]] const BricksGroup& bricks() const {
        // The name is the sprite's in kEffect. A cast to a reference throws if the images are of
        // another kind, so no null can come back.
        return dynamic_cast<const BricksGroup&>(*unit_->getImages("motes"));
    }

    engine::Ref<ParticleSystemExt> node;

  private:
    static constexpr const char* kMotes = "v2q/effect/motes/output/effect.xml.bin";
    CPEffect effect_;
    // Stands before unit_ because members are initialised in the order of their declaration, and
    // unit_ comes out of it.
    YQResManager resources_;
    KXResourceUnit* unit_;
};

/// Every value of all particles in an array of its own.
struct Flat {
    using Column = std::vector<float>;
    // Places spread over 960 x 640, and speeds from -0.01 to 0.01 pixels a tick along each axis.
    Flat() {
        for (int i = 0; i < kCount; ++i) {
            x[i] = static_cast<float>(drand48() * 960);
            y[i] = static_cast<float>(drand48() * 640);
            vx[i] = static_cast<float>(drand48() - 0.5) / 50;
            vy[i] = static_cast<float>(drand48() - 0.5) / 50;
        }
    }
    void tick() {
        for (int i = 0; i < kCount; ++i) {
            // The place moves by the old speed; only then do acceleration and damping change it.
            // The accelerations are all zero here but are still added, so that the loop does the
            // full work.
            x[i] += vx[i];
            y[i] += vy[i];
            vx[i] = (vx[i] + ax[i]) * damping[i];
            vy[i] = (vy[i] + ay[i]) * damping[i];
            // At age 2000 of 4000 the time is 0.5, which gives alpha and scale 0.75 and a spin of
            // 180 degrees. The age rises last, so the first tick works with time 0.
            const float time = age[i] / life[i];
            alpha[i] = 1 - 0.5f * time;
            scaleX[i] = 1 - 0.5f * time;
            scaleY[i] = 1 - 0.5f * time;
            spin[i] = 360 * time;
            age[i] += 1;
        }
    }
    Column column(float value = 0) { return Column(kCount, value); }
    // These initialisers run before the constructor's body, so all columns have their full length
    // when it writes to them by index.
    Column x = column(), y = column(), vx = column(), vy = column(), ax = column(), ay = column();
    Column damping = column(0.999f), age = column(), life = column(kLife);
    Column alpha = column(1), scaleX = column(1), scaleY = column(1), spin = column();
};

void BM_ParticleTick(benchmark::State& state) {
    const Running running;
    // The node is never called directly: the tick reaches it through the scheduler it joined on
    // entering.
    for (auto _ : state) engine::Director::get().scheduler().tick(0.03f);
}
// The fixed count stays below the life of 4000 ticks. With more, the later iterations would run
// over particles that have already died.
BENCHMARK(BM_ParticleTick)->Unit(benchmark::kMicrosecond)->Iterations(3500);

void BM_ParticleTickFlatArrays(benchmark::State& state) {
    Flat flat;
    for (auto _ : state) {
        flat.tick();
        // Makes the compiler treat the arrays as read by others, so it cannot drop the writes.
        benchmark::ClobberMemory();
    }
}
BENCHMARK(BM_ParticleTickFlatArrays)->Unit(benchmark::kMicrosecond)->Iterations(3500);

/// 200 of them die each tick and others take their places.
void BM_ParticleTickWithBirths(benchmark::State& state) {
    // 200 births a tick and an age of 49 ticks keep close to 10,000 alive: 200 * 49 = 9,800.
    std::string text = stringReplace(kEffect, ">4000<", ">49<");
    text = stringReplace(text, "<particles__per__frame>10000",
                         "<particles__continued>true</particles__continued><particles__per__frame>200");
    const Running running(text);
    engine::Scheduler& scheduler = engine::Director::get().scheduler();
    // 200 ticks are about four lifetimes, so births and deaths balance before the clock and the
    // count of allocations start.
    for (int i = 0; i < 200; ++i) scheduler.tick(0.03f);
    const std::size_t before = allocations();
    for (auto _ : state) scheduler.tick(0.03f);
    const std::size_t after = allocations();
    state.counters["particles"] = running.node->getParticlesCount();
    // The sum over all iterations, not per tick.
    state.counters["allocations"] = static_cast<double>(after - before);
}
BENCHMARK(BM_ParticleTickWithBirths)->Unit(benchmark::kMicrosecond);

void BM_ParticleDraw(benchmark::State& state) {
    const Running running;
    // One step before drawing, as flat.tick() does in the counterpart. The loop itself does not
    // tick, so each pass draws the same picture.
    engine::Director::get().scheduler().tick(0.03f);
    for (auto _ : state) {
        running.node->visit();
        engine::Batch::flush();
        glFinish();
    }
}
BENCHMARK(BM_ParticleDraw)->Unit(benchmark::kMicrosecond)->UseRealTime();

void BM_ParticleDrawFlatArrays(benchmark::State& state) {
    const Running running;
    // Brick 3 is the one that kEffect names as its image.
    const KXRect clip = running.bricks().getClipRect(3);
    Flat flat;
    flat.tick();
    std::vector<engine::Vertex> vertices(kCount * 4);
    std::vector<std::uint16_t> indices;
    // Two triangles for each four vertices. The last index is 39,999, which fits in 16 bits.
    for (int first = 0; first < kCount * 4; first += 4)
        for (const int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(static_cast<std::uint16_t>(first + corner));
    // Taken once, which works because vertices has its full size already and is only overwritten
    // from here on.
    const auto* const start = reinterpret_cast<const char*>(vertices.data());
    for (auto _ : state) {
        for (int i = 0; i < kCount; ++i) {
            const float angle = flat.spin[i] * std::numbers::pi_v<float> / 180;
            const float cos = std::cos(angle);
            const float sin = std::sin(angle);
            // The same value goes into all four channels, which is white with its colour
            // multiplied by alpha: 0.75 becomes 191.
            const auto shade = static_cast<std::uint8_t>(flat.alpha[i] * 255);
            for (int corner = 0; corner < 4; ++corner) {
                // The low bit of the corner chooses left or right, the high bit top or bottom.
                // With 0.5 taken off, the quad turns about its middle.
                const float u = static_cast<float>(corner & 1);
                const float v = static_cast<float>(corner >> 1);
                const float px = (u - 0.5f) * clip.width;
                const float py = (v - 0.5f) * clip.height;
                // Turned first, then scaled, then moved to the particle's place. Dividing the clip
                // by 128 both ways requires a texture of 128 x 128.
                vertices[i * 4 + corner] = {flat.x[i] + (px * cos - py * sin) * flat.scaleX[i],
                                            flat.y[i] + (px * sin + py * cos) * flat.scaleY[i],
                                            0,
                                            shade,
                                            shade,
                                            shade,
                                            shade,
                                            (clip.x + u * clip.width) / 128,
                                            (clip.y + v * clip.height) / 128};
            }
        }
        engine::Program::named(engine::Program::kPositionTextureColor)->use();
        engine::gl::bindTexture(running.bricks().getKXTextuer()->getGLName());
        // Bits 0, 1 and 2, one for each attribute pointer set below.
        engine::gl::enableAttributes(7);
        glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(engine::Vertex), start);
        // GL_TRUE maps the colour bytes 0 to 255 onto 0 to 1 for the shader.
        glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(engine::Vertex),
                              start + offsetof(engine::Vertex, r));
        glVertexAttribPointer(2, 2, GL_FLOAT, GL_FALSE, sizeof(engine::Vertex), start + offsetof(engine::Vertex, u));
        glDrawElements(GL_TRIANGLES, kCount * 6, GL_UNSIGNED_SHORT, indices.data());
        glFinish();
    }
}
BENCHMARK(BM_ParticleDrawFlatArrays)->Unit(benchmark::kMicrosecond)->UseRealTime();

}  // namespace
