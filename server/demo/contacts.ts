/*
 * Writes how people can be reached (an email and a phone each, with a carrier), which roles are
 * notified about which checklists, and the temperature probes of a location. People come from the
 * shared list, the rest from small tables here. Ids are derived from names, so a phone finds its
 * carrier and an alert its checklist without a lookup.
 */
import { idOf } from "../../app/core/uuid";
import {
  Email,
  MobileCarrier,
  Notification,
  NotificationHasMethod,
  NotificationHasType,
  Peripheral,
  Phone,
} from "../../app/database/entities";
import { enums } from "../../app/graphql/types/enums";
import { people, type RoleName } from "./content/people";
import { companyId, personIdOf, roleIdOf, templateIdOf, type Times } from "./location";
import type { Writer } from "./rows";

const carriers = ["Baywave", "Copper Mobile", "Northline"];

/** "Lucía Herrera" is lucia@alderandsalt.example. */
function addressOf(name: string, organisation: string | undefined): string {
  const firstName = name.split(" ")[0] ?? "";
  // NFD splits a letter from its accent, so "í" becomes "i" and a mark, and the mark is removed.
  // The organisation is only put into lower case and must otherwise be fit for a domain.
  const plain = firstName.normalize("NFD").replaceAll(/\p{Mark}/gu, "");
  return `${plain.toLowerCase()}@${organisation?.toLowerCase() ?? "alderandsalt"}.example`;
}

interface DemoAlert {
  readonly checklist: string;
  readonly role: RoleName;
  /**
   * Keys of the enum, not its values; the values are looked up when the rows are written.
   */
  readonly of: readonly (keyof typeof enums.NotificationTriggerEnum)[];
  readonly by: readonly (keyof typeof enums.NotificationMethodEnum)[];
}

/**
 * The titles must be those of checklists, as the id of the template is derived from them. The
 * compiler doesn't notice a misspelled one.
 */
const alerts: readonly DemoAlert[] = [
  { checklist: "Closing kitchen", role: "General manager", of: ["LIST_OVERDUE"], by: ["PUSH", "EMAIL"] },
  {
    checklist: "Cooler and freezer temperatures",
    role: "Chef",
    of: ["LIST_OVERDUE", "OUT_OF_RANGE_ITEMS"],
    by: ["PUSH"],
  },
];

const probes = ["Line probe", "Receiving probe"];

/** Writes how the location's people can be reached, and what they are notified of. */
export function writeContacts(write: Writer, locationId: string, times: Times): void {
  for (const name of carriers)
    write(MobileCarrier, {
      id: idOf("carrier", name),
      name: name.toLowerCase().replaceAll(" ", ""),
      displayName: name,
      emailDomain: `${name.toLowerCase().replaceAll(" ", "-")}.example`,
      active: 1,
      ...times,
    });
  people.forEach(({ name, organisation }, at) => {
    const owner = { personId: personIdOf(name), companyId, primary: 1, active: 1, ...times };
    // The email's id comes from the address, so two people of one organisation need different
    // first names.
    const email = addressOf(name, organisation);
    write(Email, { id: idOf("email", email), email, ...owner });
    // Numbers count up with the position, so nobody shares one. Carriers take turns: with three of
    // them, position 4 gets 4 % 3 = 1, the second.
    write(Phone, {
      id: idOf("phone", name),
      number: 2_075_550_110 + at,
      mobileCarrierId: idOf("carrier", carriers[at % carriers.length] ?? ""),
      ...owner,
    });
  });
  for (const { checklist, role, of, by } of alerts) {
    const notificationId = idOf("notification", checklist, role);
    const common = { locationId, active: 1, ...times };
    write(Notification, {
      id: notificationId,
      companyId,
      listTemplateId: templateIdOf({ title: checklist }),
      groupId: roleIdOf(role),
      ...common,
    });
    // The second "of" is the alert's list of triggers. Each gives a row of its own, with the
    // enum's value as a string for its id.
    for (const name of of) {
      const typeId = String(enums.NotificationTriggerEnum[name]);
      write(NotificationHasType, { notificationId, typeId, ...common });
    }
    for (const name of by) {
      const methodId = String(enums.NotificationMethodEnum[name]);
      write(NotificationHasMethod, { notificationId, methodId, ...common });
    }
  }
  // The serial is cut from a derived id, so it follows from the probe's name and stays the same.
  for (const name of probes)
    write(Peripheral, {
      id: idOf("probe", name),
      name,
      serial: idOf("probe serial", name).slice(0, 10).toUpperCase(),
      type: enums.PeripheralTypeEnum.TEMPERATURE_PROBE,
      locationId,
      ...times,
    });
}
