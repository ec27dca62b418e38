#!/usr/bin/env bash
# Makes the sounds of the scanning pages. They must carry over the machines of a shop floor: a worker listens for them
# and does not look at the screen.
#
#   apt-get install espeak-ng sox ffmpeg
#   scripts/sounds.sh
set -euo pipefail
cd "$(dirname "$0")/../public"
mkdir -p static/audio
work=$(mktemp -d)
trap 'rm -r "$work"' EXIT

# Cuts the silence off both ends, evens out loud and soft, and leaves out what a handheld can't play.
finish() {
  sox "$work/raw.wav" -r 48000 -c 1 "$work/even.wav" gain -n -9 highpass 250 lowpass 7000 \
    silence 1 0.005 0.5% reverse silence 1 0.005 0.5% reverse \
    compand 0.003,0.08 -60,-60,-35,-18,-15,-12,0,-9 0 -9 0.003 gain -n gain -l 12 fade 0.003 norm -2.5
  ffmpeg -v error -y -i "$work/even.wav" -map_metadata -1 -b:a "$2" "static/audio/$1"
}

# speak FILE VOICE WORDS: a woman tells the good news and a man the bad, so that the first syllable says it. Mandarin
# needs the pinyin voice: the plain one, "cmn", reads the tone of each syllable aloud as an English number.
speak() {
  espeak-ng -v "cmn-latn-pinyin+$2" -s 210 -a 180 -g 0 -w "$work/raw.wav" "$3"
  finish "$1" 48k
}

speak enter_succ.mp3 f2 入库成功
speak enter_fail.mp3 m3 入库失败
speak exit_succ.mp3 f2 出库成功
speak exit_fail.mp3 m3 出库失败
speak scan_succ.mp3 f2 扫码成功
speak scan_fail.mp3 m3 扫码失败
speak Enrolled.mp3 f2 已登记

# tone NAME SECONDS SHAPE HERTZ FADE
tone() { sox -n -r 48000 -c 1 "$work/$1.wav" synth "$2" "$3" "$4" fade q 0.004 "$2" "$5" gain -6; }

# Two short notes, rising.
tone low 0.09 triangle 988 0.02
tone high 0.2 triangle 1480 0.12
sox "$work/low.wav" "$work/high.wav" "$work/raw.wav"
finish scansucc.aac 64k

# Three short buzzes.
tone buzz 0.16 square 392 0.02
sox "$work/buzz.wav" "$work/pulse.wav" pad 0 0.07
sox "$work/pulse.wav" "$work/pulse.wav" "$work/buzz.wav" "$work/raw.wav"
finish warning.mp3 48k

# One long fall.
tone raw 0.75 sawtooth 620-290 0.15
finish scanfailed.aac 64k
