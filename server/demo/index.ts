/*
 * Fills the server with a demo company and keeps its days going. One part enters the locations and
 * accounts in the registry; the other works on the database of a single location, which it
 * recognizes by the same id derived from the place's name. A new database is filled once in a
 * single transaction, and some parts are renewed at each start. What depends on the current day is
 * written later, by the returned function, whenever rows are about to be read.
 */
import type { TableRows } from "../../app/http/syncHttpClient";
import { hashPassword } from "../connection/secrets";
import { attempt } from "../data/attempt";
import type { LocationDatabase } from "../data/locationDatabase";
import type { Registry } from "../data/registry";
import { writeAnnouncements } from "./announcements";
import { writeAvailability } from "./availability";
import { writeConsequences } from "./consequences";
import { writeContacts } from "./contacts";
import { people } from "./content/people";
import { accounts, company, places } from "./content/places";
import { writeLists } from "./day";
import { writeFaces } from "./faces";
import { writeFonts } from "./fonts/companyFonts";
import { writeLabels } from "./labels";
import { writeLibrary, writeLinks } from "./library";
import { writeListSchedules } from "./listSchedules";
import { accountIdOf, companyId, contentGroupId, locationIdOf, writeLocation } from "./location";
import { writeLogbook } from "./logbook";
import { writePictures } from "./pictures";
import { writePreviousResults } from "./previousResults";
import { writePrinters } from "./printers";
import { startProcesses, writeProducts } from "./processes";
import { writePunches } from "./punches";
import { createWriter } from "./rows";
import { writeRules } from "./rules";
import { writeShifts, writeStaffing } from "./schedule";
import { writeShiftRequests } from "./scheduleRequests";
import { writeScheduleSettings } from "./scheduleSettings";
import { writeSensors } from "./sensors";
import { writeStandIn } from "./standIn";
import { createUpload } from "./uploads";
import { writeWorkOrders } from "./workOrders";

/** What people enter to connect a device and sign in: codes of locations, accounts, and PINs. */
export const entrance = {
  places: places.map(({ name, code }) => ({ name, code })),
  accounts,
  people: people.map(({ name, pin, roles }) => ({ name, pin, role: roles[0] ?? "" })),
};

export async function registerDemo(registry: Registry): Promise<void> {
  // One location of any kind is enough to leave the registry as it is, accounts included, so
  // places added to the content later don't reach a registry already in use.
  if (registry.locations().length > 0) return;
  for (const { name, code } of places)
    registry.addLocation({
      id: locationIdOf(name),
      name,
      companyId,
      companyName: company.name,
      contentGroupId,
      authCode: code,
    });
  for (const { email, password, person } of Object.values(accounts)) {
    // The first word is the first name and the second the last name; a single word leaves the last
    // name empty.
    const [firstName = "", lastName = ""] = person.split(" ");
    registry.addAccount(
      {
        id: accountIdOf(person),
        email,
        passwordHash: await hashPassword(password),
        firstName,
        lastName,
      },
      places.map(({ name }) => locationIdOf(name)),
    );
  }
}

/**
 * Keeps a location's day going: gives a function to call before its rows are read, which gives what its devices have to hear
 * of at once. `now` is in milliseconds. Without a folder for files there are only their rows, and without the server's
 * address no links.
 */
export function runDemo(
  locationId: string,
  database: LocationDatabase,
  now: () => number,
  filesFolder?: string,
  address?: string,
): () => readonly TableRows[] {
  const place = places.find(({ name }) => locationIdOf(name) === locationId);
  // A location that isn't in the demo's content gets a function that writes nothing and reports no
  // rows.
  if (!place) return () => [];
  // The clock gives milliseconds but rows keep whole seconds: 1700000000999 becomes 1700000000.
  const seconds = () => Math.floor(now() / 1000);
  // An empty Location table stands for a database not yet filled. The writers share one
  // transaction so that a failure halfway doesn't leave a partly filled database that passes for a
  // finished one.
  if (database.query("SELECT id FROM Location").length === 0)
    database.transaction(() => {
      const write = createWriter(database);
      // Taken once, so the writers that receive it agree on one time of creation, while separate
      // calls of seconds() may move on.
      const times = { createTime: seconds(), updateTime: seconds() };
      writeLocation(write, place, seconds());
      writeConsequences(write, times);
      const upload = createUpload(write, locationId, filesFolder, times);
      writeLibrary(write, upload, seconds());
      writePictures(upload);
      writeFaces(upload);
      writeProducts(write, locationId, times);
      writePrinters(write, place.name, locationId, times);
      writeLabels(write, locationId, times);
      writeRules(write, seconds());
      writePreviousResults(write, locationId, times);
      writeStaffing(write, place.name, seconds());
      writeScheduleSettings(database, place.name, seconds());
      writeShiftRequests(database, place.name, seconds());
      writeAvailability(database, place.name, seconds());
      writeStandIn(database, place.name, seconds());
      writeWorkOrders(write, place.name, seconds());
      writeContacts(write, locationId, times);
      writeSensors(database, place.name, seconds());
      writeAnnouncements(write, upload, locationId, times);
    });
  // Outside the check above, so it also runs for databases that were filled at an earlier start.
  attempt(database, () => writeListSchedules(database));
  if (address)
    attempt(database, () =>
      database.transaction(() => {
        writeLinks(database, address, seconds());
        writeFonts(database, address, seconds());
      }),
    );
  // Matches no date, so the first call after a start counts as a new day. After a restart on the
  // same day the daily writers run again and have to cope with rows they wrote before.
  let day = "";
  return () => {
    // The day changes at midnight in the server's time zone, and only a call notices it; no timer
    // runs here.
    const today = new Date(now()).toDateString();
    const isNewDay = today !== day;
    // Lists and the logbook are brought up to date on every call, the new day being merely a hint
    // to them. Without a result from the attempt, the devices are told of no rows.
    const lists = attempt(database, () => writeLists(database, place, seconds(), isNewDay)) ?? [];
    attempt(database, () => writeLogbook(database, place, seconds(), isNewDay));
    if (isNewDay) {
      attempt(database, () => startProcesses(database, place, seconds()));
      attempt(database, () => database.transaction(() => writeShifts(database, place.name, seconds())));
      attempt(database, () => database.transaction(() => writePunches(database, place.name, seconds())));
    }
    day = today;
    return lists;
  };
}
