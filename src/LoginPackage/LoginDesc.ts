import { publish } from "#engine";

/** The texts that are wanted before the game's own are there. Their file fills them in. */
export const LoginDesc = {} as LoginTexts;

declare global {
  interface PublishedClasses {
    LoginDesc: LoginTexts;
  }
}

publish({ LoginDesc });
