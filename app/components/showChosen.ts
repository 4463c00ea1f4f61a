/** Scrolls a list that has just opened to what is chosen in it. Only browsers tell where that is before it is drawn. */
export const showChosen = (place: unknown): void => {
  if (typeof document === "undefined" || !(place instanceof HTMLElement)) return;
  const chosen = place.querySelector('[aria-checked="true"], [aria-current="true"]');
  let list = chosen?.parentElement;
  while (list && list !== place && list.scrollHeight <= list.clientHeight) list = list.parentElement;
  if (!chosen || !list) return;
  const row = chosen.getBoundingClientRect();
  const frame = list.getBoundingClientRect();
  const isSeen = row.top >= frame.top && row.bottom <= frame.bottom;
  if (!isSeen) list.scrollTop += row.top - frame.top - (frame.height - row.height) / 2;
};
