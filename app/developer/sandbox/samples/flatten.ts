const readChannels = (color: string): readonly number[] =>
  [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));

/** The solid colour that a transparent one, with two digits of alpha, makes on a background. */
export const flatten = (color: string, background: string): string => {
  const alpha = Number.parseInt(color.slice(7) || "ff", 16) / 255;
  const behind = readChannels(background);
  const mixed = readChannels(color).map((channel, index) =>
    Math.round(channel * alpha + (behind[index] ?? 0) * (1 - alpha)),
  );
  return `#${mixed.map((channel) => channel.toString(16).padStart(2, "0")).join("")}`;
};
