/** Records a short film of a changing colour. Each browser can play what it has recorded. */
export const recordFilm = async (): Promise<Blob> => {
  const canvas = document.createElement("canvas");
  Object.assign(canvas, { width: 64, height: 36 });
  const context = canvas.getContext("2d");
  const recorder = new MediaRecorder(canvas.captureStream(30), { mimeType: "video/webm" });
  const parts: Blob[] = [];
  recorder.addEventListener("dataavailable", ({ data }) => parts.push(data));
  const ended = new Promise((resolve) => recorder.addEventListener("stop", resolve));
  recorder.start();
  for (let frame = 0; frame < 30; frame += 1) {
    if (context) context.fillStyle = `hsl(${frame * 12} 80% 50%)`;
    context?.fillRect(0, 0, 64, 36);
    await new Promise(requestAnimationFrame);
  }
  recorder.stop();
  await ended;
  return new Blob(parts);
};
