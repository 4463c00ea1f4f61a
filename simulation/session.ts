import { authSaga } from "../app/auth/tasks/session";
import { setContextInfo } from "../app/core/context";
import { toGlobalId } from "../app/core/globalId";
import { getCurrentModeInput } from "../app/graphql/client/currentMode";
import { fetchQueryOnlineFunction } from "../app/graphql/client/networkOnline";
import { deviceAuthResponse } from "../app/state/auth/deviceAuth";
import { userLogin, userLogout } from "../app/state/auth/personAuth";
import type { openDevice } from "../app/testing/device.node";
import { writeMutation } from "../app/testing/writeMutation";

type Device = Awaited<ReturnType<typeof openDevice>>;

/** The server's answer, with the reason that it gives if it refuses. */
export interface Answer {
  readonly refusal: string | undefined;
}

/** Signs people in and out on a shared device, and asks the server in their name. */
export const startSession = (device: Device, companyId: string) => {
  device.dispatch(deviceAuthResponse({ companyId }));
  setContextInfo({ companyId });
  device.start(authSaga);
  return {
    get personId(): string | undefined {
      return device.state.personAuth.person.id;
    },
    /** Signs a person in, and whoever was signed in before out. */
    signIn(personId: string): void {
      const id = toGlobalId("Person", personId);
      if (id === this.personId) return;
      this.signOut();
      device.dispatch(userLogin({ id }));
    },
    signOut(): void {
      if (this.personId !== undefined) device.dispatch(userLogout());
    },
    /** Sends a mutation to the server. Rejects if no answer comes. To ask once more, send the same id again. */
    async ask(mutation: string, input: object, clientMutationId: string): Promise<Answer> {
      const { name, text: unnamed } = writeMutation(mutation);
      const text = unnamed.replace("mutation", `mutation ${name}`);
      const operation = { name, text, id: null, cacheID: name, metadata: {}, operationKind: "mutation" };
      const { personId } = this;
      const answer = await fetchQueryOnlineFunction(
        operation as Parameters<typeof fetchQueryOnlineFunction>[0],
        { input: { mode: getCurrentModeInput(), ...input, clientMutationId } },
        { metadata: { personId } },
      );
      const { errors } = answer as { readonly errors?: readonly { readonly message: string }[] };
      return { refusal: errors?.[0]?.message };
    },
  };
};
