import { type ReactNode, createContext, lazy, useContext, useMemo } from "react";
import { useDispatch, useSelector, useStore } from "react-redux";
import { PromisePortal, usePromisePortal } from "../../components";
import { type Login, createLogin } from "../login/loginFlow";
import { type Person, type PersonRole, getFullName } from "../person";
import { userLogin, userLogout } from "../state/actions";
import {
  type PersonAuthState,
  selectAuthedPerson,
  selectAuthedPersonId,
  selectLoggedInPersonRoles,
  selectLoginTimeout,
} from "../state/personAuth";

const LoginContainer = lazy(async () => ({ default: (await import("./LoginContainer")).LoginContainer }));

export interface Auth {
  readonly isAuthed: boolean;
  readonly authedPerson: Partial<Person>;
  readonly authedPersonId: string | undefined;
  /** Empty when nobody is signed in. */
  readonly authedPersonFullName: string;
  readonly authedPersonRoles: readonly PersonRole[];
  readonly loginTimeout: number;
  /** Asks for a PIN, also when somebody is signed in: another person takes over. */
  readonly login: Login;
  readonly logout: () => void;
  /** Runs the action now, or after a sign-in. */
  readonly ifAuthedPersonDo: <Args extends readonly unknown[]>(
    action: (...args: Args) => unknown,
    ...args: Args
  ) => void;
  /** True once somebody is signed in, false when the login was cancelled. */
  readonly ensureLoginAsync: () => Promise<boolean>;
}

const Context = createContext<Auth | null>(null);

/** The person at the device, and the way to become it. */
export const useAuth = (): Auth => {
  const auth = useContext(Context);
  if (!auth) throw new Error("This needs an AuthProvider above it.");
  return auth;
};

/** Its pop-ups stand above those of the screens inside, so that a drawer can ask for a login. */
export const AuthProvider = ({ children }: { readonly children: ReactNode }) => (
  <PromisePortal.Provider>
    <AuthContext>{children}</AuthContext>
  </PromisePortal.Provider>
);

type State = { readonly personAuth: PersonAuthState };

const AuthContext = ({ children }: { readonly children: ReactNode }) => {
  const store = useStore<State>();
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();

  const login = useMemo(
    () =>
      createLogin({
        isSignedIn: () => selectAuthedPersonId(store.getState()) !== undefined,
        signOut: () => dispatch(userLogout()),
        signIn: (person, timeoutSeconds) => dispatch(userLogin(person, timeoutSeconds)),
        choosePerson: async (selectedPersonId) =>
          (await showPortalAsync(LoginContainer, { selectedPersonId })).data ?? null,
        askForLanguage: async () => {},
        showAnnouncements: async () => {},
      }),
    [store, dispatch, showPortalAsync],
  );

  const authedPerson = useSelector(selectAuthedPerson);
  const authedPersonRoles = useSelector(selectLoggedInPersonRoles);
  const loginTimeout = useSelector(selectLoginTimeout);
  const auth = useMemo((): Auth => {
    const isAuthed = authedPerson.id !== undefined;
    return {
      isAuthed,
      authedPerson,
      authedPersonId: authedPerson.id,
      authedPersonFullName: getFullName(authedPerson),
      authedPersonRoles,
      loginTimeout,
      login,
      logout: () => dispatch(userLogout()),
      ifAuthedPersonDo: (action, ...args) => {
        if (isAuthed) action(...args);
        else void login(() => action(...args));
      },
      ensureLoginAsync: async () => isAuthed || (await login()) !== null,
    };
  }, [authedPerson, authedPersonRoles, loginTimeout, login, dispatch]);
  return <Context value={auth}>{children}</Context>;
};
