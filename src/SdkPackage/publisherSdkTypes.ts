/** Provided by the page of a mini-game. An answer may be empty. */
export interface PublisherSdk {
  h5_init(callback: (answer?: PublisherAnswer) => void): void;
  h5_login(callback: (answer?: PublisherAnswer<PublisherLogin>) => void): void;
  h5_logout(callback: (answer?: PublisherAnswer) => void): void;
  /**
   * Takes three separate callbacks instead of one answer with a code, so an expired token can be
   * told from a failed payment.
   */
  h5_pay(
    order: PublisherOrder,
    onSuccess: (answer: unknown) => void,
    onFailure: (answer: unknown) => void,
    onTokenExpired: () => void,
  ): void;
  h5_content_check(
    text: { content: string },
    callback: (answer?: PublisherAnswer<{ risky: number }>) => void,
  ): void;
  /** Prepares an ad unit: a place in the game where ads are shown. `onResult` is called after each ad. */
  h5_show_init(unit: string, onResult: (result?: { resultCode: number }) => void): void;
  /**
   * Has no callback of its own: the outcome goes to the `onResult` given to `h5_show_init`, which
   * therefore has to come first.
   */
  h5_show_ad(unit: string): void;
  notify_wd(event: RoleEvent): void;
  notify_cp(callback: (answer: unknown) => void): void;
}

export const SUCCESS = 200;

/**
 * `data` is optional whatever the code is, so check both before reading it.
 */
export interface PublisherAnswer<Data = unknown> {
  code: number;
  data?: Data;
}

export interface PublisherLogin {
  unique_id: string;
  user_id: string;
  channel_id: string;
  wd_channel_id: string;
  package_id: string;
  sign: string;
  /**
   * `loginRecord` passes this on without converting it, so its readers must accept both types.
   */
  time: number | string;
}

/**
 * Numbers travel as text too. `publisherOrder` normalises the levels, so "07" becomes "7".
 */
export interface PublisherOrder {
  out_number: string;
  /** In cents. */
  total: string;
  server_id: string;
  server_name: string;
  role_id: string;
  role_name: string;
  level: string;
  vip_level: string;
  product_id: string;
  product_name: string;
  product_count: string;
  product_desc: string;
  notify: string;
  extend: string;
}

export interface RoleEvent {
  base_data: {
    action: string;
    unique_id: string;
    role_id: string;
    role_name: string;
    server_id: string;
    specific_server_id: number;
    server_name: string;
    server_at: string;
    area: string;
    /**
     * 1 only for a newly created role, as `action` doesn't show the difference.
     */
    is_new: 0 | 1;
    party_name: string;
  };
  extend_data: {
    role_level: string;
    vip_level: string;
    balance: string;
    score: string;
    career_level: string;
    fight: string;
    role_create_time: string;
    role_update_time: number;
  };
}
