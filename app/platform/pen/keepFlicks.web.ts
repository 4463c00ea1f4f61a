const keep = (event: Event): void => event.preventDefault();

/**
 * For what people draw on, as its `ref`. A browser takes a quick stroke for a flick, though nothing scrolls there, and the next
 * tap would only stop it, such as the one on "Done".
 */
export const keepFlicks = (view: unknown): void => {
  if (view instanceof Element) view.addEventListener("touchmove", keep, { passive: false });
};
