import {
  commitMutation,
  getRequest,
  type IEnvironment,
  type MutationConfig,
  type MutationParameters,
  type PayloadError,
} from "relay-runtime";
import { getContextInfo } from "../../core/context";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import { clock } from "../../platform/clock";
import { modeOf } from "./currentMode";
import { localEnvironment, onlineEnvironment } from "./environments";

/** The mutation was answered, but not or not wholly carried out. */
class MutationResponseError<Response = unknown> extends Error {
  override readonly name = "MutationResponseError";

  constructor(
    readonly errors: readonly PayloadError[],
    readonly response: Response,
  ) {
    super("MutationResponseError");
  }
}

type MutationOutcome<Response> =
  | { readonly response: Response; readonly error?: undefined }
  | { readonly response?: undefined; readonly error: MutationResponseError<Response> };

type AsyncConfig<Mutation extends MutationParameters> = Omit<
  MutationConfig<Mutation>,
  "onCompleted" | "onError"
>;

/** Rejects when no answer came. Adds nothing to the variables. */
export const commitMutationAsync = <Mutation extends MutationParameters>(
  config: AsyncConfig<Mutation>,
  environment: IEnvironment = localEnvironment,
): Promise<MutationOutcome<Mutation["response"]>> =>
  new Promise((resolve, reject) => {
    commitMutation<Mutation>(environment, {
      ...config,
      onCompleted: (response, errors) =>
        resolve(errors?.length ? { error: new MutationResponseError(errors, response) } : { response }),
      onError: reject,
    });
  });

type FilledIn = "clientMutationId" | "mode";
type InputOf<Mutation extends MutationParameters> = Mutation["variables"] extends { input: infer Fields }
  ? Omit<Fields, FilledIn>
  : Readonly<Record<string, unknown>>;

interface PayloadConfig<Mutation extends MutationParameters> extends Omit<
  AsyncConfig<Mutation>,
  "variables"
> {
  /** The fields of the mutation's input. */
  readonly variables: InputOf<Mutation>;
  /** Sends it to the server. An operation with "_online_" in its name goes there anyway. */
  readonly online?: boolean;
  /** Database id of the location to write for, when it isn't the current one. */
  readonly locationId?: string | null;
  /** For operations of the server that take none. */
  readonly withoutClientMutationId?: boolean;
}

type Payload<Mutation extends MutationParameters> = NonNullable<
  Mutation["response"][keyof Mutation["response"]]
>;

interface Saved<Mutation extends MutationParameters> {
  readonly payload: Payload<Mutation>;
  /** What the answer complains about beside its payload. The mutation was carried out all the same. */
  readonly errors: readonly PayloadError[];
}

/** Milliseconds for which a write that failed is still the same one when somebody asks for it again. */
const SAME_WRITE = 120_000;
const failedWrites = new Map<string, { readonly id: string; readonly until: number }>();

/**
 * The way to write, from screens (through `useSave`) and from tasks. Rejects when the mutation was refused or never
 * answered, with a message that can be shown: the server's own first one, or "Server error".
 *
 * One whose answer got lost may have worked. When it is tried again it has the same id, by which the server knows it.
 */
export const commitForPayload = async <Mutation extends MutationParameters>(
  config: PayloadConfig<Mutation>,
): Promise<Saved<Mutation>> => {
  const { mutation, variables, locationId } = config;
  const { locationId: current, personId } = getContextInfo();
  const { name } = getRequest(mutation).params;
  const write = JSON.stringify([name, variables, locationId ?? current, personId]);
  const failed = failedWrites.get(write);
  const id = failed && clock.now() < failed.until ? failed.id : newId();
  try {
    const saved = await commit(config, id);
    failedWrites.delete(write);
    return saved;
  } catch (error) {
    failedWrites.set(write, { id, until: clock.now() + SAME_WRITE });
    throw error;
  }
};

const commit = async <Mutation extends MutationParameters>(
  {
    variables,
    online = false,
    locationId = getContextInfo().locationId,
    withoutClientMutationId = false,
    ...config
  }: PayloadConfig<Mutation>,
  clientMutationId: string,
): Promise<Saved<Mutation>> => {
  const input = {
    ...variables,
    ...(!withoutClientMutationId && { clientMutationId }),
    mode: modeOf(locationId),
  };
  const { response, error } = await commitMutationAsync<Mutation>(
    { ...config, variables: { input } },
    online ? onlineEnvironment : localEnvironment,
  ).catch(refuse);
  const [payload] = Object.values(error ? error.response : response) as (Payload<Mutation> | null)[];
  return payload == null ? refuse(error) : { payload, errors: error?.errors ?? [] };
};

/** Where the operation gave no data at all, the errors of the answer stand in `source`. */
interface Failure {
  readonly errors?: readonly PayloadError[] | null;
  readonly source?: Failure;
}

const refuse = (failure: unknown): never => {
  const { errors, source } = (failure ?? {}) as Failure;
  throw new Error((errors ?? source?.errors)?.[0]?.message || t("Server error"), { cause: failure });
};
