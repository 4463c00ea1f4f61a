/*
 * Keeps the list of sensor admins of a location and stores the contact data sent along with it.
 * The list is one record under the location's id, whereas emails and phones become rows of their
 * own. Both the query and the mutation accept just the location of the context and answer with a
 * bare id, from which the sensorAdmins field then reads the people.
 */
import { GraphQLError } from "graphql";
import { toGlobalId } from "../../../app/core/globalId";
import { toPhoneNumber } from "../../../app/core/text/contacts";
import { Email, Person, Phone } from "../../../app/database/entities";
import { parseEitherId } from "../../../app/graphql/execution/ids";
import { sql } from "../../../app/graphql/execution/sql";
import { randomId } from "../../connection/secrets";
import { readRecord, writeRecord } from "../../data/records";
import type { SensorAdmins } from "../../data/sensors";
import { addRow, requireRow } from "../changes";
import { type Answers, nowIn, type ServerContext } from "../context";
import { requireRight } from "../rights";
import { rowsWhere } from "../rows";

const RECORD = "SensorAdmins";

const configOf = ({ locationId }: ServerContext) => ({ id: toGlobalId("SensorsConfig", locationId) });

function requireHere(context: ServerContext, locationId: string): void {
  if (parseEitherId(locationId) !== context.locationId) throw new GraphQLError("That is another location");
}

export const sensorAdminAnswers: Answers = {
  Query: {
    sensorsConfig: (_, { id }, context) => {
      requireHere(context, id);
      return configOf(context);
    },
  },
  SensorsConfig: {
    sensorAdmins: (_config, _, context) => {
      const admins = readRecord<SensorAdmins>(context.database(), RECORD, context.locationId);
      // The ids travel as one JSON parameter that json_each unfolds, so their number doesn't
      // change the query. Without a record the list is [] and nobody is found.
      const ids = JSON.stringify(admins?.personIds ?? []);
      return rowsWhere(
        context,
        "Person",
        (person) => sql`${person}.active = 1 AND ${person}.id IN (SELECT value FROM json_each(${ids}))`,
      );
    },
  },
  Mutation: {
    assignSensorAdmins({ locationId, sensorAdmins, sensorAdminEmails, sensorAdminPhones }, context) {
      requireRight(context, ({ isSensorAdmin }) => isSensorAdmin);
      requireHere(context, locationId);
      const time = nowIn(context);
      // The columns that emails and phones share. The person is looked up for each entry, and the
      // id stored is the one from the row found.
      const entry = (personId: string) => ({
        id: randomId(),
        personId: requireRow(context, Person, "Person", personId).id ?? null,
        companyId: context.companyId,
        primary: 1,
        active: 1,
        createTime: time,
        updateTime: time,
      });
      for (const { personId, email } of sensorAdminEmails ?? [])
        addRow(context, Email, { ...entry(personId), email });
      for (const { personId, number, mobileCarrierId } of sensorAdminPhones ?? [])
        addRow(context, Phone, {
          ...entry(personId),
          number: toPhoneNumber(number),
          mobileCarrierId: parseEitherId(mobileCarrierId),
        });
      const personIds = sensorAdmins.map((id) => parseEitherId(id) ?? "");
      // Replaces the whole list: whoever isn't in sensorAdmins drops out. The emails and phones
      // above are added to those already there.
      writeRecord<SensorAdmins>(context.database(), RECORD, { id: context.locationId, personIds });
      return { sensorsConfig: configOf(context) };
    },
  },
};
