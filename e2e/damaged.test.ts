import { expect, test } from "vitest";
import { damageLocationDatabase } from "./databaseFiles";
import { openLocation } from "./location";
import { getBegin } from "./time";

const { server, open, profileOf } = await openLocation();

const HOUR = 3_600_000;
const ITEM = "The truck is clean and cold";

test("a damaged database comes anew from the server, and what was not sent yet arrives there", async () => {
  let tablet = await open("tablet");
  const begin = getBegin();
  await tablet.signIn("Daniel Okafor", "2222");
  await tablet.openList("Receiving a delivery");
  await server.stop();
  const answer = () => tablet.page.getByRole("checkbox", { name: ITEM });
  await answer().click();
  await tablet.untilSaved(answer());
  await tablet.close();

  damageLocationDatabase(profileOf("tablet"), "ListTemplate");
  await server.start();
  await server.addFault({ kind: "slow", milliseconds: HOUR, path: "/api/syncDownInitial" });
  tablet = await open("tablet");
  await tablet.page.getByText("Some of the data on this device can't be read any more.").waitFor();
  await server.clearFaults();
  await server.pass(HOUR);
  await tablet.openList("Receiving a delivery");
  await expect.poll(() => answer().getAttribute("aria-checked")).toBe("true");
  /** Without those of sensors, which answer by themselves. */
  const sent = async () =>
    (await server.rows("ItemResult")).filter(
      ({ completionTime, personId }) => Number(completionTime) >= begin && personId !== null,
    ).length;
  await expect.poll(sent).toBe(1);
});
