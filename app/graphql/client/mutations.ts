import {
  commitMutation,
  type IEnvironment,
  type MutationConfig,
  type MutationParameters,
  type PayloadError,
} from "relay-runtime";
import { newId } from "../../core/uuid";
import { localEnvironment } from "./environments";

/** The mutation was answered, but not or not wholly carried out. */
export class MutationResponseError<Response = unknown> extends Error {
  override readonly name = "MutationResponseError";

  constructor(
    readonly errors: readonly PayloadError[],
    readonly response: Response,
  ) {
    super("MutationResponseError");
  }
}

export type MutationOutcome<Response> =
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

/** For code outside components, on the device's own data. The caller names the location in the input. */
export const commitClientMutation = async <
  Mutation extends MutationParameters & { readonly variables: { readonly input: object } },
>(
  config: AsyncConfig<Mutation>,
): Promise<{
  readonly response: Mutation["response"];
  readonly errors?: readonly PayloadError[];
}> => {
  const input = { ...config.variables.input, clientMutationId: newId() };
  const { response, error } = await commitMutationAsync<Mutation>({ ...config, variables: { input } });
  return error ? { response: error.response, errors: error.errors } : { response };
};
