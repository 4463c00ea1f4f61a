/** What a browser presses the focused control with. */
const PRESSING = ["Enter", " "];

/** Pass, since whoever presses any key is still there and stays signed in. */
const MODIFIERS = ["Control", "Meta"];

const isInText = ({ target }: Event): boolean =>
  target instanceof HTMLElement && (target.matches("input, textarea") || target.isContentEditable);

/**
 * Ctrl and minus make the page smaller, and would also put a minus into an open number pad. So the application hears of no
 * key with Ctrl or Cmd, apart from those in a text. Windows reports AltGr, which writes letters, as Ctrl and Alt.
 */
const isForBrowser = ({ key, ctrlKey, altKey, metaKey }: KeyboardEvent): boolean =>
  (metaKey || (ctrlKey && !altKey)) && !MODIFIERS.includes(key);

/** A browser presses again each time that a held Enter repeats, and also what has the focus by then. */
const isHeldEnter = ({ key, repeat }: KeyboardEvent): boolean => repeat && key === "Enter";

const keepKey = (event: KeyboardEvent): void => {
  if (isInText(event) || !(isForBrowser(event) || isHeldEnter(event))) return;
  event.stopPropagation();
  // Everything else that the browser does with the key goes on, such as copying and finding.
  if (PRESSING.includes(event.key)) event.preventDefault();
};

/** Chromium takes back what was typed last on the page, also in a field that was left and saved long ago. */
const keepLeftText = (event: InputEvent): void => {
  if (event.inputType.startsWith("history") && event.target !== document.activeElement)
    event.preventDefault();
};

/** Keeps from the application what people mean for their browser. */
export const leaveKeysToBrowser = (): void => {
  addEventListener("keydown", keepKey, { capture: true });
  addEventListener("beforeinput", keepLeftText, { capture: true });
};
