/** Server addresses, keys and feature switches: one object, fetched before the first screen. */
export interface AppRemoteConfig {
  TARGET_URL: string;
  /** Where a `…_beta` is given, versions newer than the store's use it. */
  TARGET_URL_beta?: string;
  telemed_socket_io: string;
  telemed_socket_io_beta?: string;
  /** Ends in "/"; the room's name follows. */
  telemed_url_serveur: string;
  telemed_url_serveur_beta?: string;
  app_android_version?: string;
  app_ios_version?: string;
  API_KEY: string;
  segment_enabled?: boolean;
  segment_sourceId?: string;
  youtube_key: string;
  vantuAi_enabled?: boolean;
  vantuAI?: string;
  quenna_jeux_enabled?: string[];
  quenna_jeux?: { mode: 'spinWheel' | 'slot'; valid_date: string; nb_quenna_bg: number };
  cdn_url: string;
  call?: boolean;
  google_synch_url?: string;
}
