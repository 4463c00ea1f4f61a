import { GraphQLError } from "graphql";
import type { RowOf } from "../../database";
import type { Person } from "../../database/entities/people";
import { enums } from "../types/enums";
import { getMutationResolver, type MutationResolver, requireId } from "./mutation";

interface UpdatePersonInput {
  readonly id: string;
  readonly firstName?: string | null;
  readonly lastName?: string | null;
  readonly pin?: string | null;
  readonly preferredLanguage?: string | null;
  readonly language?: string | null;
  readonly lastLoginTimestamp?: number | null;
  readonly isActive?: boolean | null;
  readonly schedulingEmail?: boolean | null;
  readonly schedulingSMS?: boolean | null;
  readonly schedulingPush?: boolean | null;
}

const { EMAIL, SMS, PUSH } = enums.NotificationMethodEnum;

/** Sets or clears the bit of each method that the input names. */
function notificationMethods(current: number, input: UpdatePersonInput): number {
  const wishes = [
    [EMAIL, input.schedulingEmail],
    [SMS, input.schedulingSMS],
    [PUSH, input.schedulingPush],
  ] as const;
  return wishes.reduce((bits, [bit, on]) => (on == null ? bits : on ? bits | bit : bits & ~bit), current);
}

const updatePerson = getMutationResolver<UpdatePersonInput>(async (input, _context, connection) => {
  const id = requireId("Person", input.id);
  const people = connection.getRepository("Person");
  const person = await people.findOne({ where: { id } });
  if (!person) throw new GraphQLError("There is no such person");
  const changes: Partial<RowOf<typeof Person>> = {
    firstName: input.firstName,
    lastName: input.lastName,
    pin: input.pin,
    preferredLanguage: input.preferredLanguage,
    language: input.language,
    lastLogin: input.lastLoginTimestamp,
    active: input.isActive == null ? undefined : Number(input.isActive),
    notificationMethods: notificationMethods(person.notificationMethods ?? 0, input),
  };
  people.update({ id, ...changes });
  await people.save();
  return { person: await people.findOne({ where: { id } }) };
});

export const peopleMutations = { updatePerson } satisfies Record<string, MutationResolver>;
