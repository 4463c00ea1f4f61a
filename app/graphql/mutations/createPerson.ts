import { toGlobalId } from "../../core/globalId";
import { newId } from "../../core/uuid";
import { saveWithFiles } from "../../database/withCapturedFiles";
import { getMutationResolver, type MutationResolver, requireId } from "./mutation";
import { CHANGED_PERSON, keepProfilePic, type ProfilePicInput } from "./people";
import { readBack } from "./readBack";

interface CreatePersonInput extends ProfilePicInput {
  readonly firstName: string;
  readonly lastName: string;
  readonly pin: string;
  readonly preferredLanguage?: string | null;
  readonly phoneNumber?: string | null;
  readonly email?: string | null;
  readonly roleIds: readonly { readonly roleId: string }[];
}

const createPerson = getMutationResolver<CreatePersonInput>(async (input, context, connection) => {
  const { companyId, locationId } = context;
  const id = newId();
  const people = connection.getRepository("Person");
  const roleIds = input.roleIds.map(({ roleId }) => requireId("Role", roleId));

  await saveWithFiles(connection, context, [people], async (keep) => {
    const photoId = await keepProfilePic(keep, input, id);
    const { firstName, lastName, pin, preferredLanguage } = input;
    people.create({ id, companyId, firstName, lastName, pin, preferredLanguage, photoId });
    await people.configurePrimaryEmail({ personId: id, companyId, email: input.email });
    await people.configurePrimaryPhone({ personId: id, companyId, phoneNumber: input.phoneNumber });
    await people.changeRoles(id, roleIds, locationId);
  });
  return readBack(CHANGED_PERSON, { id: toGlobalId("Person", id) });
});

export const createPersonMutation = { createPerson } satisfies Record<string, MutationResolver>;
