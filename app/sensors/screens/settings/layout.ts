import type { ViewStyle } from "react-native";

/** Left: the sensors. Middle: the chosen sensor with its rules. Right: the settings of the chosen rule. */
export type Panel = "left" | "middle" | "right";

interface Size {
  readonly width: number;
  readonly height: number;
}

type Layout = "large" | "medium" | "small";

/** The width of the left and the right panel, where several panels are visible. */
const SIDE_PANEL_WIDTH = 300;

/** How many panels fit beside each other: three, two or one. */
export const getLayout = ({ width, height }: Size): Layout => {
  if (width <= height) return width > 600 ? "medium" : "small";
  if (width >= 1024 || (width >= 768 && height >= 768)) return "large";
  return width >= 768 && height >= 480 ? "medium" : "small";
};

/** The panel to which the way back leads, unless that is on the screen anyway. */
export const getPanelBefore = (layout: Layout, focused: Panel): Panel | null => {
  if (focused === "right" && layout !== "large") return "middle";
  return focused === "middle" && layout === "small" ? "left" : null;
};

type Place = Pick<ViewStyle, "left" | "right" | "width">;
type Places = Readonly<Record<Panel, Place>>;

const FILLS = { left: 0, right: 0 };

/** The place of each panel while one of them has the focus. Those without room wait beyond the edge. */
export const getPositions = (window: Size, focused: Panel): Places => {
  const layout = getLayout(window);
  const { width } = window;
  if (layout === "small") {
    const order: readonly Panel[] = ["left", "middle", "right"];
    const place = (panel: Panel): Place => {
      const distance = (order.indexOf(panel) - order.indexOf(focused)) * width;
      return distance === 0
        ? FILLS
        : { left: Math.sign(distance) * width, right: -Math.sign(distance) * width };
    };
    return { left: place("left"), middle: place("middle"), right: place("right") };
  }
  const side = { width: SIDE_PANEL_WIDTH };
  if (focused !== "right")
    return {
      left: { left: 0, ...side },
      middle: { left: SIDE_PANEL_WIDTH, right: 0 },
      right: { right: -SIDE_PANEL_WIDTH, ...side },
    };
  const isLarge = layout === "large";
  return {
    left: { left: isLarge ? 0 : -SIDE_PANEL_WIDTH, ...side },
    middle: { left: isLarge ? SIDE_PANEL_WIDTH : 0, right: SIDE_PANEL_WIDTH },
    right: { right: 0, ...side },
  };
};

/** Whether a panel is on the screen. Only then may people get into it by keyboard. */
export const checkIsVisible = (window: Size, focused: Panel, panel: Panel): boolean => {
  const { left, right } = getPositions(window, focused)[panel];
  return (typeof left !== "number" || left >= 0) && (typeof right !== "number" || right >= 0);
};
