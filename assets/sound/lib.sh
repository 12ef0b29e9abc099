# What the sound recipes share. A recipe layers voices and closes with `finish` or `loop`;
# README.md tells how one looks and how to hear it.
export LC_ALL=C
set -o pipefail
sox() { command sox -V1 "$@"; }
parts=()

# One voice as sox's text samples: an oscillator or noise, its filters, its loudness.
# "0:340 0.6:290" is a contour: seconds and values, straight lines between them.
voice_program='
function contour(name, text, even,   words, pair, i) {
  count[name] = split(text, words, " ")
  for (i = 1; i <= count[name]; i++) {
    if (split(words[i], pair, ":") == 1) { pair[2] = pair[1]; pair[1] = 0 }
    when[name, i] = pair[1]; what[name, i] = pair[2] + 0
  }
  reached[name] = 1; geometric[name] = !even
}
function value(name, t,   i, share) {
  i = reached[name]
  while (i < count[name] && t >= when[name, i + 1]) i++
  reached[name] = i
  if (i == count[name] || t < when[name, i]) return what[name, i]
  share = (t - when[name, i]) / (when[name, i + 1] - when[name, i])
  if (geometric[name]) return what[name, i] * exp(share * log(what[name, i + 1] / what[name, i]))
  return what[name, i] + share * (what[name, i + 1] - what[name, i])
}
function chance() { seed = (seed * 16807) % 2147483647; return seed / 2147483647 }
function tune(name, t,   angle, g) {
  angle = pi * value(name, t) / rate
  g = sin(angle) / cos(angle)
  A[name] = 1 / (1 + g * (g + damp[name])); B[name] = g * A[name]; C[name] = g * B[name]
}
function filter(name, x,   v) {
  v = x - S[name]
  mid = A[name] * R[name] + B[name] * v
  deep = S[name] + B[name] * R[name] + C[name] * v
  R[name] = 2 * mid - R[name]; S[name] = 2 * deep - S[name]
}
function edge(x, step) {
  if (x < step) { x /= step; return x + x - x * x - 1 }
  if (x > 1 - step) { x = (x - 1) / step; return x * x + x + x + 1 }
  return 0
}
function loudness(t,   a) {
  a = volume * value("loud", t)
  if (t < set["attack"]) a *= t / set["attack"]
  if (swell) a *= sin(pi / 2 * (t < swell ? t / swell : (seconds - t) / (seconds - swell))) ^ 2
  if (set["ring"]) a *= exp(-6.908 * t / set["ring"])
  if (t > seconds - 0.003) a *= (seconds - t) / 0.003
  if (tremble) a *= 1 - trembleDepth * (0.5 - 0.5 * cos(2 * pi * tremble * t))
  return a > 0 ? a : 0
}
BEGIN {
  pi = atan2(0, -1); rate = 44100; block = 8
  set["wave"] = "sine"; set["pitch"] = 440; set["loud"] = 1; set["attack"] = 0.001; set["q"] = 1
  for (i = 1; i < ARGC; i++) {
    at = index(ARGV[i], "=")
    set[substr(ARGV[i], 1, at - 1)] = substr(ARGV[i], at + 1)
  }
  seconds = set["seconds"]; seed = 7919 * set["seed"] + 1; volume = 0.5 * exp(set["level"] * 0.11513)
  contour("pitch", set["pitch"]); contour("loud", set["loud"], 1)
  bands = split("band low high", kinds, " ")
  for (i = 1; i <= bands; i++) if (kinds[i] in set) {
    used[kinds[i]] = 1; contour(kinds[i], set[kinds[i]]); damp[kinds[i]] = kinds[i] == "band" ? 1 / set["q"] : 1.414
  }
  swell = set["swell"]
  split(set["tremble"], pair, " "); tremble = pair[1]; trembleDepth = pair[2]
  split(set["vibrato"], pair, " "); vibrato = pair[1]; vibratoDepth = pair[2]
  wave = set["wave"]; noisy = wave == "noise" || wave == "crackle"
  print "; Sample Rate " rate "\n; Channels 1"
  total = int(seconds * rate + 0.5); next_ = loudness(0)
  for (n = 0; n < total; n++) {
    if (n % block == 0) {
      t = n / rate; a = next_; next_ = loudness(t + block / rate); slope = (next_ - a) / block
      hertz = value("pitch", t)
      if (vibrato) hertz *= 1 + vibratoDepth * sin(2 * pi * vibrato * t)
      step = hertz / rate
      for (kind in used) tune(kind, t)
    }
    if (wave == "noise") x = 2 * chance() - 1
    else if (wave == "crackle") {
      if (--pause <= 0) { pause = rate / hertz * (0.6 + 0.8 * chance()); grain = 0.5 + 0.5 * chance() }
      grain *= 0.991; x = grain * (2 * chance() - 1)
    }
    else if (wave == "saw") x = 2 * phase - 1 - edge(phase, step)
    else x = sin(2 * pi * phase)
    phase += step; if (phase >= 1) phase -= 1
    if ("low" in used) { filter("low", x); x = deep }
    if ("high" in used) { filter("high", x); x = x - 1.414 * mid - deep }
    if ("band" in used) { filter("band", x); x = mid * damp["band"] }
    printf "0 %.6f\n", x * a
    a += slope
  }
}'

# voice START SECONDS [key=value ...]
#   wave=sine|saw|noise|crackle  pitch=CONTOUR (Hz; crackle: grains a second)  level=dB
#   attack=S  ring=S (until 60 dB softer)  swell=S (grows until then, fades to the end)  loud=CONTOUR
#   tremble="RATE DEPTH"  vibrato="RATE DEPTH"
#   low=CONTOUR  high=CONTOUR  band=CONTOUR  q=SHARPNESS (filters, Hz)  fx="sox effects"
voice() {
  local start=$1 seconds=$2 fx= word words=()
  shift 2
  for word; do
    if [[ $word == fx=* ]]; then fx=${word#fx=}; else words+=("$word"); fi
  done
  local file=part${#parts[@]}.wav
  awk "$voice_program" seconds="$seconds" seed="$((${#parts[@]} + 1))" "${words[@]}" |
    sox -t dat - -e float -b 32 "$file" $fx pad "$start"
  parts+=("$file")
}

# hiss START SECONDS [key=value ...]: a voice of noise
hiss() { voice "$1" "$2" wave=noise "${@:3}"; }

# tick START HZ SECONDS LEVEL: a dry click, noise around one pitch
tick() { hiss "$1" "$3" band="$2" q=1.5 level="$4" attack=0.0003 loud="0:1 $3:0.1"; }

# bell START HZ RING LEVEL [OCTAVE_LEVEL]: a sine and its softer octave
bell() {
  voice "$1" "$3" pitch="$2" ring="$3" level="$4" attack=0.003
  voice "$1" "$3" pitch="$(math "2 * $2")" ring="$(math "0.7 * $3")" level="$(math "$4 + ${5:--10}")" attack=0.003
}

# glass HZ: a bell tone with a short bright edge
glass() {
  bell 0 "$1" 1.5 0 -9
  voice 0 0.3 pitch="$(math "2.76 * $1")" ring=0.3 level=-16
}

# marimba START HZ RING LEVEL: a wooden bar, a sine and its fourth multiple
marimba() {
  voice "$1" "$3" pitch="$2" ring="$3" level="$4" attack=0.002
  voice "$1" 0.09 pitch="$(math "4 * $2")" ring=0.1 level="$(math "$4 - 14")"
}

# pat HZ: a soft pat that sounds like a wooden bar
pat() {
  marimba 0 "$1" 0.4 0
  hiss 0 0.02 high=200 low=500 ring=0.03 level=2
}

# throat START SECONDS "F1" "F2" "F3" [key=value ...]: a sawtooth through three vowel filters
throat() {
  local from=$1 seconds=$2 first=$3 second=$4 third=$5
  shift 5
  voice "$from" "$seconds" wave=saw "$@" band="$first" q=4
  voice "$from" "$seconds" wave=saw "$@" band="$second" q=6
  voice "$from" "$seconds" wave=saw "$@" band="$third" q=7 fx="gain -4"
}

math() { awk "BEGIN { printf \"%.6g\", $1 }"; }

# layer FILE: all voices so far, one on the other
layer() {
  if ((${#parts[@]} == 1)); then cp "${parts[0]}" "$1"; else sox -m "${parts[@]}" -e float -b 32 "$1"; fi
  parts=()
}

# loudness FILE: how loud its loudest tenth of a second is to the ear, in dB.
# The filters weigh as the ear does; stats measures only after half a second, which the silence in front fills.
loudness() { sox "$1" -n pad 0.6 0.1 gain -6 highpass 60 treble 4 1500 stats -w 0.1 2>&1 | awk '/RMS Pk dB/ { print $4 + 6 }'; }

# level FILE LOUDNESS_DB: the finished sound, that loud
level() { sox "$1" -e float -b 32 out.wav gain "$(math "$2 - $(loudness "$1")")"; }

# finish SECONDS LOUDNESS_DB [sox effects]: the effect, exactly that long and loud
finish() {
  local seconds=$1 loudness=$2
  shift 2
  layer all.wav
  sox all.wav -e float -b 32 shaped.wav "$@" pad 0 "$seconds" trim 0 "$seconds" fade q 0.002 "$seconds" 0.004
  level shaped.wav "$loudness"
}

# loop SECONDS LOUDNESS_DB: what rings past the end sounds on at the start, so no seam is heard
loop() {
  layer all.wav
  sox all.wav first.wav pad 0 "$1" trim 0 "$1"
  sox all.wav rest.wav pad 0 "$(math "2 * $1")" trim "$1" "$1"
  sox -m first.wav rest.wav -e float -b 32 shaped.wav
  level shaped.wav "$2"
}

# tune FILE: plays an ABC tune with the sound font. A line at its head rules:
#   %sound loop SECONDS LOUDNESS_DB
#   %sound once SECONDS LOUDNESS_DB FADE_OUT_SECONDS
# A loop is written as a repeat |: :| and its second pass is kept, which begins with the first one still ringing.
tune() {
  local kind seconds loudness fade
  read -r kind seconds loudness fade < <(sed -n 's/^%sound //p' "$1")
  abc2midi "$1" -o tune.mid > abc.log
  if grep -E 'Error|time units while|quarter notes long' abc.log >&2; then return 1; fi
  local font=${SOUNDFONT:-/usr/share/sounds/sf2/FluidR3_GM.sf2}
  test -r "$font" || { echo "no sound font $font" >&2; return 1; }
  fluidsynth -ni -q -r 44100 -g 0.4 -O float -T wav -F played.wav \
    -o synth.reverb.room-size=0.5 -o synth.reverb.level=0.5 -o synth.reverb.damp=0.3 -o synth.chorus.active=0 \
    "$font" tune.mid > /dev/null
  if [[ $kind == loop ]]; then
    sox played.wav shaped.wav highpass 30 trim "$seconds" "$seconds"
  else
    sox played.wav shaped.wav highpass 30 silence 1 0 0.02% pad 0 "$seconds" trim 0 "$seconds" fade t 0.002 "$seconds" "$fade"
  fi
  level shaped.wav "$loudness"
}

# sound RECIPE OGG [COMMENT]: makes one sound, in the current folder
sound() {
  case $1 in
    *.abc) tune "$1" ;;
    *) source "$1" ;;
  esac
  sox out.wav -r 44100 -C 5 --comment "${3:-}" "$2"
}
