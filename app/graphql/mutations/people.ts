/*
 * Changes a person's profile and the files that they star. Updating a person checks the ids first,
 * then handles contacts and roles, ends and releases the work of somebody who is deleted, and
 * saves the rest together with a new picture. A star is a single row that is switched on and off.
 * Both mutations answer through readBack with a fixed query, which has to come after the save.
 */
import { GraphQLError } from "graphql";
import { graphql } from "relay-runtime";
import { FILE_TYPES } from "../../core/constants";
import { toGlobalId } from "../../core/globalId";
import { nowInSeconds } from "../../core/time";
import { idOf } from "../../core/uuid";
import { type Batch, type Connection, updateRows } from "../../database";
import { type Keep, saveWithFiles } from "../../database/withCapturedFiles";
import { assignedWork } from "../../listEngine/assignedWork";
import type { CreatePersonInput, UpdatePersonInput, UpdatePersonsFavoriteFilesInput } from "../schema/inputs";
import { enums } from "../types/enums";
import { getMutationResolver, type MutationResolvers, requireId, requirePerson } from "./mutation";
import { readBack } from "./readBack";
import { endWork } from "./timeClock";

const { EMAIL, SMS, PUSH } = enums.NotificationMethodEnum;

/**
 * Each method must have a bit of its own for this to work. From 5, setting 2 gives 7 and leaves
 * the other bits alone; unsetting 4 then gives 3.
 */
const setNotificationMethod = (bits: number, method: number): number => bits | method;
const unsetNotificationMethod = (bits: number, method: number): number => bits & ~method;

/** The column's new value: one bit for each way of being notified. Undefined when the input names none. */
function notificationMethods(current: number, input: UpdatePersonInput): number | undefined {
  const wishes = [
    [EMAIL, input.schedulingEmail],
    [SMS, input.schedulingSMS],
    [PUSH, input.schedulingPush],
  ] as const;
  // Null counts as not given, just like a missing field, while false is a real wish to switch the
  // method off.
  const given = wishes.filter(([, isWanted]) => isWanted != null);
  if (given.length === 0) return undefined;
  // Starts from the stored value, so that methods which the input does not name keep their
  // setting.
  return given.reduce(
    (bits, [method, isWanted]) =>
      isWanted ? setNotificationMethod(bits, method) : unsetNotificationMethod(bits, method),
    current,
  );
}

/** Stores the person's new picture, if there is one, and gives its id. */
export const keepProfilePic = async (
  keep: Keep,
  { profilePic: path, profilePicThumbnail: thumbnailPath }: CreatePersonInput | UpdatePersonInput,
  personId: string,
): Promise<string | undefined> =>
  path ? (await keep({ path, thumbnailPath, type: FILE_TYPES.EMPLOYEE_PHOTO, personId })).id : undefined;

/** What screens read back after changing a person. */
export const CHANGED_PERSON = graphql`
  query peopleChangedPersonQuery($id: ID!) {
    person(id: $id) {
      id
      firstName
      lastName
      pin
      language
      preferredLanguage
      lastLoginTimestamp
      isActive
      schedulingEmail
      schedulingSMS
      schedulingPush
      phoneNumbers {
        id
        number
        typedNumber
        isPrimary
        carrier {
          id
          name
          displayName
        }
      }
      emails {
        id
        email
        isPrimary
      }
      roles {
        id
        name
      }
      profilePic {
        id
        fileURI
      }
    }
  }
`;

const FAVORITES = graphql`
  query peopleFavoritesQuery($id: ID!) {
    person(id: $id) {
      id
      favoriteFiles {
        id
        name
        fileURI
        html
        fileExtension
        isActive
        thumbnail {
          id
          fileURI
        }
      }
    }
  }
`;

/** Takes from somebody who is deleted what they were to do. */
async function releaseWork(connection: Connection, personId: string): Promise<Batch> {
  // Each kind of work brings its own query and the values that release it. The rows found become
  // updates in one flat batch, which is only returned here: the caller has to append it to
  // something that is saved.
  const released = assignedWork([personId], nowInSeconds()).map(async ({ entity, sql, values, release }) =>
    updateRows(entity, await connection.runQuery(sql, values), release),
  );
  return (await Promise.all(released)).flat();
}

const updatePerson = getMutationResolver<UpdatePersonInput>(async (input, context, connection) => {
  const id = requireId("Person", input.id);
  const people = connection.getRepository("Person");
  const person = await people.findOne({ where: { id } });
  if (!person) throw new GraphQLError("There is no such person");
  const mobileCarrierId = input.mobileCarrierId && requireId("MobileCarrier", input.mobileCarrierId);
  // A missing list stays undefined and leaves the roles alone further down, whereas an empty one
  // counts as given and takes roles away.
  const [roleIds, formerRoleIds] = [input.roleIds, input.formerRoleIds].map((ids) =>
    ids?.map((roleId) => requireId("Role", roleId)),
  );

  const owner = { personId: id, companyId: context.companyId };
  await people.configurePrimaryEmail({ ...owner, email: input.email });
  await people.configurePrimaryPhone({ ...owner, phoneNumber: input.phoneNumber, mobileCarrierId });
  if (roleIds) await people.changeRoles(id, roleIds, context.locationId, formerRoleIds);

  // Only an explicit false deletes somebody. What endWork returns must be passed to saveWithFiles
  // beside people, or the clocking out would not be saved with the deletion.
  const work = input.isActive === false ? await endWork(connection, id) : [];
  if (input.isActive === false) people.append(await releaseWork(connection, id));
  await saveWithFiles(connection, context, [people, ...work], async (keep) => {
    // The picture comes first, because the row needs its id, and because a file that cannot be
    // kept then fails before the update is queued.
    const photoId = await keepProfilePic(keep, input, id);
    const { firstName, lastName, pin, preferredLanguage, language, lastLoginTimestamp, isActive } = input;
    // Undefined leaves a column as it is, so sending only a first name keeps the last name. A null
    // isActive is treated as missing too, since Number would turn it into 0 and delete the person.
    people.update({
      id,
      firstName: firstName?.trim(),
      lastName: lastName?.trim(),
      pin,
      preferredLanguage,
      language,
      lastLogin: lastLoginTimestamp,
      active: isActive == null ? undefined : Number(isActive),
      notificationMethods: notificationMethods(person.notificationMethods ?? 0, input),
      photoId,
    });
  });
  return readBack(CHANGED_PERSON, { id: input.id });
});

const updatePersonsFavoriteFiles = getMutationResolver<UpdatePersonsFavoriteFilesInput>(
  async ({ fileId: globalId, active }, context, connection) => {
    const personId = requirePerson(context);
    const fileId = requireId("CompanyFile", globalId);
    const favorites = connection.getRepository("PersonHasFile");
    const { companyId, locationId } = context;
    // Computed from the person and the file, so that each device gives the same star the same id.
    const id = idOf("favorite", personId, fileId);
    // The search goes by person and file, not by id, so stars stored under another id are found
    // too. The last argument is only for a row that has to be created.
    await favorites.updateOrCreate({ personId, fileId }, { active }, { id, companyId, locationId });
    await favorites.save();
    // The query wants a global id, but personId comes plain from the context and has to be packed
    // first.
    return readBack(FAVORITES, { id: toGlobalId("Person", personId) });
  },
);

export const peopleMutations = {
  updatePerson,
  updatePersonsFavoriteFiles,
} satisfies MutationResolvers;
