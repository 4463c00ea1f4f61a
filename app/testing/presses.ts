/**
 * Makes each press of a test one of its own, however fast tests are. Only a double click is two presses at once, which the
 * application has to find out itself, as on Android. It can be given to a page as its first script.
 */
export const separatePresses = (): void => {
  let presses = 0;
  let time = 0;
  const setTime = (event: MouseEvent) => {
    if (event.type === "mousedown" && event.detail < 2) {
      presses += 1;
      time = event.timeStamp + 1000 * presses;
    }
    const detail = Math.min(event.detail, 1);
    Object.defineProperties(event, { timeStamp: { value: time }, detail: { value: detail } });
  };
  for (const type of ["mousedown", "click"] as const) addEventListener(type, setTime, { capture: true });
};
