/*
 * Creates a person from the input's names, PIN, contact data and roles, then reads the stored
 * person back for the answer. The id is made before anything else because the picture, the email,
 * the phone number and the roles are all tied to it.
 */
import { toGlobalId } from "../../core/globalId";
import { newId } from "../../core/uuid";
import { saveWithFiles } from "../../database/withCapturedFiles";
import type { CreatePersonInput } from "../schema/inputs";
import { getMutationResolver, type MutationResolvers, requireId } from "./mutation";
import { CHANGED_PERSON, keepProfilePic } from "./people";
import { readBack } from "./readBack";

const createPerson = getMutationResolver<CreatePersonInput>(async (input, context, connection) => {
  const { companyId, locationId } = context;
  const id = newId();
  const people = connection.getRepository("Person");
  // Decoded ahead of the save, so that an error here comes before a picture is kept or a row is
  // made.
  const roleIds = input.roleIds.map(({ roleId }) => requireId("Role", roleId));

  await saveWithFiles(connection, context, [people], async (keep) => {
    // The picture goes first because the row carries its photoId.
    const photoId = await keepProfilePic(keep, input, id);
    const { pin, preferredLanguage } = input;
    const names = { firstName: input.firstName.trim(), lastName: input.lastName.trim() };
    people.create({ id, companyId, ...names, pin, preferredLanguage, photoId });
    await people.configurePrimaryEmail({ personId: id, companyId, email: input.email });
    await people.configurePrimaryPhone({ personId: id, companyId, phoneNumber: input.phoneNumber });
    await people.changeRoles(id, roleIds, locationId);
  });
  return readBack(CHANGED_PERSON, { id: toGlobalId("Person", id) });
});

export const createPersonMutation = { createPerson } satisfies MutationResolvers;
