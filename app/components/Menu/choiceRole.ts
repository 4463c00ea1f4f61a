/**
 * Props that tell screen readers that an entry of a menu is one of several choices, and whether it is the chosen one.
 * Given as an object, since React Native's types lack this role. Android and iOS ignore it.
 */
export const choiceRole = (isChosen: boolean): object => ({
  role: "menuitemradio",
  "aria-checked": isChosen,
});
