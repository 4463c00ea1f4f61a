// Draws the film of the demo location anew: node scripts/makeFilm.mjs
// It plays in real time, since a browser records what it shows.
import { writeFile } from "node:fs/promises";
import { chromium } from "playwright-core";
import { provideBrowser } from "./tools.mjs";

const target = new URL("../server/demo/documents/washingHands.mp4", import.meta.url);

/** Draws and records the film. Runs in the page. */
const record = async () => {
  // Only the function's source reaches the page, so all that it uses of its own has to be defined
  // inside it.
  const STEPS = ["Wet your hands", "Take soap", "Rub for 20 seconds", "Rinse", "Dry with paper"];
  const SECONDS = 2;
  const canvas = document.body.appendChild(document.createElement("canvas"));
  Object.assign(canvas, { width: 640, height: 360 });
  const context = canvas.getContext("2d");
  const draw = (time) => {
    // At 3.5 seconds this is 1, "Take soap". The limit matters at exactly 10 seconds, where the
    // division gives 5, one past the last step.
    const step = Math.min(STEPS.length - 1, Math.floor(time / SECONDS));
    context.fillStyle = "#0f3d5c";
    context.fillRect(0, 0, 640, 360);
    // The tilt of 1 or -1 turns a hand half a radian to its side and also shifts its bobbing, so
    // the two don't rise and fall together.
    const hand = (x, tilt) => {
      context.save();
      context.translate(x, 200 + 10 * Math.sin(time * 6 + tilt));
      context.rotate(tilt * 0.5);
      context.fillStyle = "#f1c7a5";
      // Left edge and height of the four fingers. Each goes on 20 dots into the palm, so no gap
      // shows between them.
      for (const [left, height] of [
        [-42, 62],
        [-18, 78],
        [6, 74],
        [30, 56],
      ]) {
        context.beginPath();
        context.roundRect(left, -height, 20, height + 20, 10);
        context.fill();
      }
      context.beginPath();
      context.roundRect(-46, 0, 100, 80, 28);
      context.fill();
      context.restore();
    };
    hand(250 + 24 * Math.sin(time * 3), 1);
    hand(390 - 24 * Math.sin(time * 3), -1);
    context.fillStyle = step === 1 || step === 2 ? "#ffffffb0" : "#7cc7ff90";
    for (let at = 0; at < 24; at += 1) {
      // Multiples of 37 and 53 scatter the drops the same way in each frame, without chance. One
      // that has fallen 260 dots begins at the top again.
      const fall = (at * 37 + time * 90) % 260;
      context.beginPath();
      // While rubbing, the bubbles have a radius of up to 16 instead of 7. The angle of 7 is more
      // than a full circle.
      context.arc(200 + ((at * 53) % 240), 60 + fall, 4 + (at % 4) * (step === 2 ? 4 : 1), 0, 7);
      context.fill();
    }
    context.fillStyle = "white";
    context.font = "600 30px sans-serif";
    context.textAlign = "center";
    context.fillText(`${step + 1}. ${STEPS[step]}`, 320, 44);
  };
  draw(0);
  const recorder = new MediaRecorder(canvas.captureStream(15), {
    // H.264, which tablets of every maker can play.
    mimeType: "video/mp4;codecs=avc1.42E01E",
    videoBitsPerSecond: 200_000,
  });
  const parts = [];
  recorder.ondataavailable = ({ data }) => parts.push(data);
  // The last data comes before the stop event, so all parts are there once this resolves.
  const ended = new Promise((resolve) => void (recorder.onstop = resolve));
  recorder.start();
  const start = performance.now();
  await new Promise((resolve) => {
    const next = () => {
      const time = (performance.now() - start) / 1000;
      if (time > STEPS.length * SECONDS) return resolve();
      draw(time);
      requestAnimationFrame(next);
    };
    next();
  });
  recorder.stop();
  await ended;
  return [...new Uint8Array(await new Blob(parts).arrayBuffer())];
};

const browser = await chromium.launch({ executablePath: await provideBrowser() });
try {
  const page = await browser.newPage();
  const film = Buffer.from(await page.evaluate(record));
  await writeFile(target, film);
  console.log(`${film.length} bytes`);
} finally {
  await browser.close();
}
