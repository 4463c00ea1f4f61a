import { READABLE, VISIBLE, getContrast } from "../components/theme";

// Finds flaws on any page of the application: texts and icons that are hard to see, controls that are too small for a
// finger or have no name, and those that don't show the keyboard's focus.

type Channels = readonly [red: number, green: number, blue: number, alpha: number];

const WHITE: Channels = [255, 255, 255, 1];

const parse = (color: string): Channels => {
  const [red = 0, green = 0, blue = 0, alpha = 1] = (color.match(/[\d.]+/g) ?? []).map(Number);
  return [red, green, blue, alpha];
};

const over = (top: Channels, below: Channels): Channels => {
  const mix = (at: 0 | 1 | 2) => top[at] * top[3] + below[at] * (1 - top[3]);
  return [mix(0), mix(1), mix(2), 1];
};

const toHex = ([red, green, blue]: Channels): string =>
  `#${[red, green, blue].map((channel) => Math.round(channel).toString(16).padStart(2, "0")).join("")}`;

/** The colour behind an element, including those that shine through. */
const backgroundOf = (element: Element | null): Channels => {
  if (!element) return WHITE;
  const own = parse(getComputedStyle(element).backgroundColor);
  return own[3] === 1 ? own : over(own, backgroundOf(element.parentElement));
};

const isIcon = (element: Element): boolean =>
  getComputedStyle(element).fontFamily.includes("MaterialDesignIcons");

const OUT_OF_USE = '[aria-disabled="true"], [aria-hidden="true"]';

/** Includes elements with `aria-hidden` such as icons, which people still see. */
const inUse = (page: Element, selector: string): readonly HTMLElement[] =>
  [...page.querySelectorAll<HTMLElement>(selector)].filter(
    (element) =>
      element.checkVisibility() && !(isIcon(element) ? element.parentElement : element)?.closest(OUT_OF_USE),
  );

const ownTextOf = (element: Element): string =>
  [...element.childNodes]
    .filter((node) => node.nodeType === Node.TEXT_NODE)
    .map((node) => node.textContent)
    .join("")
    .trim();

const findFaintTexts = (page: Element): readonly string[] =>
  inUse(page, "*").flatMap((element) => {
    const text = ownTextOf(element);
    if (text === "") return [];
    const behind = backgroundOf(element);
    const color = toHex(over(parse(getComputedStyle(element).color), behind));
    const contrast = getContrast(color, toHex(behind));
    const name = isIcon(element) ? `icon of "${element.parentElement?.textContent}"` : `"${text}"`;
    return contrast < (isIcon(element) ? VISIBLE : READABLE)
      ? [`faint: ${name}, ${color} on ${toHex(behind)}`]
      : [];
  });

const ROLES = ["button", "checkbox", "link", "menuitem", "radio", "switch", "tab"];
const CONTROLS = [...ROLES.map((role) => `[role="${role}"]`), "a", "button", "input", "textarea"].join();
const SMALLEST_TARGET = 44;

const findPoorControls = (page: Element): readonly string[] =>
  inUse(page, CONTROLS).flatMap((control) => {
    const name = (control.ariaLabel ?? control.textContent).trim();
    const { width, height } = control.getBoundingClientRect();
    return [
      ...(name === "" ? [`without a name: ${control.outerHTML.slice(0, 120)}`] : []),
      ...(Math.min(width, height) < SMALLEST_TARGET ? [`small: "${name}", ${width} x ${height}`] : []),
    ];
  });

/** Leaves out text fields, which show the focus by their border and the caret. */
const findHiddenFocus = (page: Element): readonly string[] =>
  inUse(page, CONTROLS).flatMap((control) => {
    if (control.tabIndex < 0 || control.matches("input, textarea")) return [];
    // Focused anew, since a control that got the focus by a click doesn't show it.
    control.blur();
    control.focus({ focusVisible: true, preventScroll: true } as FocusOptions);
    const { outlineStyle, outlineWidth, outlineColor } = getComputedStyle(control);
    const isSeen = outlineStyle !== "none" && outlineWidth !== "0px" && parse(outlineColor)[3] > 0;
    return document.activeElement === control && !isSeen
      ? [`focus is not seen: "${control.ariaLabel ?? control.textContent}"`]
      : [];
  });

export const findFlaws = async (page: Element): Promise<readonly string[]> => {
  // Drawing loads the fonts, without which sizes are wrong.
  page.getBoundingClientRect();
  await document.fonts.ready;
  // Ends animations, since elements are smaller while they appear. Spinners have no end.
  for (const animation of document.getAnimations())
    if (animation.effect?.getComputedTiming().endTime !== Infinity) animation.finish();
  return [...findFaintTexts(page), ...findPoorControls(page), ...findHiddenFocus(page)];
};
