/**
 * For an entry of a menu that is one of several, of which one holds. React Native's own list of roles lacks it; platforms
 * without it take the row as it is.
 */
export const choiceRole = (isChosen: boolean): object => ({
  role: "menuitemradio",
  "aria-checked": isChosen,
});
