import {
  button,
  counter,
  kitchen,
  marcus,
  MINUTE,
  move,
  openTimeClock,
  phone,
  priya,
  punch,
  rowOf,
  seePunch,
  submitList,
} from "./restaurant";

const SECOND = 1000;

export const openKitchen = async () => {
  await punch(kitchen, priya, "Clock in", "clocked in");
  await rowOf(counter, priya, "clocked in").waitFor();
};

/** Tomorrow she would rather come in the afternoon, when Tom does. */
export const askForTrade = async () => {
  const { page } = kitchen;
  const chooseTomorrow = () => button(kitchen, /^Friday/).click();
  await kitchen.signIn(...priya);
  await kitchen.openArea("Schedule");
  await page.getByText("Calendar", { exact: true }).click();
  await chooseTomorrow();
  await button(kitchen, /^7:00 AM.*Your shift/).click();
  await kitchen.press("Shift details action menu button");
  await page.getByRole("menuitem", { name: "Trade shift" }).click();
  await page.getByRole("textbox", { name: "Reason input" }).fill("Dentist at eight");
  await kitchen.press("Area to select a shift");
  await chooseTomorrow();
  await button(kitchen, /Tom Becker/).click();
  await kitchen.press("Submit request");
  await button(kitchen, "Submit request").waitFor({ state: "detached" });
};

/** Two pages and three questions stand between Marcus and his clock-in. */
export const readAnnouncements = async () => {
  const goOn = async (name: string) => {
    await counter.press(name);
    // A second tap at once would pass over what nobody has read.
    await move(SECOND);
  };
  const answer = async (option: string, then: string) => {
    await counter.page.getByRole("radio", { name: option, exact: true }).click();
    await goOn(then);
  };
  await openTimeClock(counter, marcus);
  await counter.press("Clock in");
  await goOn("Next");
  await goOn("Next");
  await answer("Heat it to 165 °F or throw it away", "Next");
  await answer("Roasted carrots", "Next");
  await answer("Tell the chef and write it on the ticket", "Done");
  await seePunch(counter, marcus, "clocked in");
};

/** Two people share a list, and each sees what the other has answered. */
export const readCoolers = async () => {
  const COOLERS = "Cooler and freezer temperatures";
  await phone.signIn(...marcus);
  await Promise.all([kitchen.openArea("Lists"), phone.openArea("Lists")]);
  await Promise.all([kitchen.openList(COOLERS), phone.openList(COOLERS)]);
  await kitchen.press("Walk-in cooler Sensor", "Walk-in freezer Sensor", "Fish drawer Sensor");
  await phone.press("Salad station Manual Input", "3", "9", "Record");
  await phone.press("Dessert fridge Sensor", "Bar fridge Sensor");
  // Answers are sent when nobody has entered anything for some seconds.
  await move(MINUTE);
  await button(phone, /^Fish drawer .*°F$/).waitFor();
  await button(kitchen, /^Bar fridge .*°F$/).waitFor();
  await submitList(kitchen);
};
