import { NOTE } from "./evening";
import { button, kitchen, maria, openTimeClock, phone, seePunch, tom } from "./restaurant";

const ANSWER = "A technician comes at nine";

/** The time clock knows of the trade. */
export const openForPriya = async () => {
  await openTimeClock(kitchen, tom);
  await kitchen.page.getByText("The shift starts at 7:00 AM.").waitFor();
  await kitchen.press("Clock in");
  await seePunch(kitchen, tom, "clocked in");
};

/** Maria is still at home. */
export const resolveFlag = async () => {
  await phone.signIn(...maria);
  await phone.openArea("Logbook");
  await button(phone, new RegExp(NOTE)).click();
  await phone.page.getByRole("textbox", { name: "Comment" }).fill(ANSWER);
  await phone.press("Resolve");
  await phone.page.getByText(ANSWER).waitFor();
};

export const findAnswer = async () => {
  await kitchen.signIn(...tom);
  await kitchen.openArea("Logbook");
  await button(kitchen, new RegExp(NOTE)).click();
  await kitchen.page.getByText(ANSWER).waitFor();
};

export const findPlannedList = async () => {
  await kitchen.openArea("Lists");
  await button(kitchen, /^List: Cooling log .*, 1:00 pm/).waitFor();
};
