import { GraphQLError, type GraphQLResolveInfo } from "graphql";
import { getId } from "../../core/globalId";
import { logGeneral } from "../../core/logging";
import { dbManager, type Connection } from "../../database";
import { enqueueMutation } from "../../listEngine/enqueueMutation";
import { parseId } from "../execution/ids";
import type { RequestContext } from "../execution/mapping";
import type { Arguments, UpdateNoteInput } from "../schema/inputs";

/** The person and the place for which a mutation writes: database ids, null where there is none. */
export interface MutationContext {
  readonly personId: string | null;
  /** From the `mode` of the input. */
  readonly locationId: string | null;
  readonly companyId: string | null;
  readonly deviceId: string;
}

/** The fields that every input has. */
type CommonInput = Pick<UpdateNoteInput, "clientMutationId" | "mode">;

/** Payloads are plain objects; the type's field functions turn them into the answer. */
type Payload = Readonly<Record<string, unknown>>;
type MutateAndGetPayload<Input> = (
  input: Input,
  context: MutationContext,
  connection: Connection,
  info: GraphQLResolveInfo,
) => Promise<Payload>;

/** Finds this device among those of its location. */
async function readThisDevice(connection: Connection, deviceId: string | null) {
  const devices = connection.getRepository("Device");
  const device =
    (deviceId && (await devices.findOne({ where: { id: deviceId } }))) || (await devices.findOne());
  if (!device?.id) throw new GraphQLError("This device is not registered at the location");
  return { id: device.id, companyId: device.companyId };
}

/**
 * The input with all fields required. The checklist engine stands below the schema and has types of its own for what it
 * takes: a field that the schema names differently shows only this way.
 */
type Given<Input> = Input extends object
  ? { readonly [Field in keyof Required<Input>]: Given<Input[Field]> }
  : Input;

export type MutationResolver<Input = never> = (
  args: { readonly input: Given<Input> },
  context: RequestContext,
  info: GraphQLResolveInfo,
) => Promise<Payload>;

type Mutations = Arguments["Mutation"];
/** The mutations of an area. */
export type MutationResolvers = {
  readonly [Name in keyof Mutations]?: MutationResolver<Mutations[Name]["input"]>;
};

/** Gives a mutation its context and its connection. */
export const getMutationResolver =
  <Input>(mutateAndGetPayload: MutateAndGetPayload<Input>): MutationResolver<Input> =>
  async (args, { personId, deviceId }, info) => {
    const input = args.input as Input & CommonInput;
    const { mode, clientMutationId } = input;
    const connection = dbManager.connections.write;
    const device = await readThisDevice(connection, deviceId);
    const context = {
      personId,
      locationId: getId(mode?.id),
      companyId: device.companyId,
      deviceId: device.id,
    };
    try {
      return { ...(await mutateAndGetPayload(input, context, connection, info)), clientMutationId };
    } catch (error) {
      // Only the sender hears of refused input; anything else is a fault for the log.
      if (!(error instanceof GraphQLError)) logGeneral.error("WRITE_QUERY_ERROR", error);
      throw error;
    }
  };

/** Runs one mutation after the other, for those that change answers or complete a list or work order. */
export const getQueuedMutationResolver = <Input>(
  mutate: MutateAndGetPayload<Input>,
): MutationResolver<Input> => getMutationResolver<Input>((...asked) => enqueueMutation(mutate, ...asked));

/** The person, who may have been signed out while writing. A note without an author would be seen by nobody. */
export function requirePerson({ personId }: MutationContext): string {
  if (!personId) throw new GraphQLError("Nobody is signed in");
  return personId;
}

/** The database id in a global id. An id of another type ends the mutation before it writes. */
export function requireId(typeName: string, globalId: string): string {
  const decoded = parseId(globalId);
  if (decoded?.type !== typeName || !decoded.id)
    throw new GraphQLError(`"${globalId.slice(0, 80)}" is no id of a ${typeName}`);
  return decoded.id;
}
