/** What people press. The icon inside may be another one after each tap. */
const CONTROL = "button, a, input, textarea, [tabindex]";

/**
 * Wet hands tap twice. When the first tap has brought another screen, the second one must not answer a question that
 * nobody has read yet. A browser counts taps in the same place that follow each other at once.
 */
export const dropStrayTaps = (): void => {
  let pressed: Element | null = null;
  const check = (event: MouseEvent) => {
    const control = event.target instanceof Element ? event.target.closest(CONTROL) : null;
    if (event.detail > 1 && control !== pressed) {
      event.preventDefault();
      event.stopPropagation();
    }
    pressed = control;
  };
  document.addEventListener("click", check, { capture: true });
};
