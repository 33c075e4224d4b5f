export interface Account {
  email: string;
  password: string;
  who: string;
}

/**
 * Shared by the six rows below.
 */
export const PASSWORD = 'vantu123';

/** The accounts to try the app with; the start command prints them. */
export const accounts: Account[] = [
  { email: 'patient@vantu.tn', password: PASSWORD, who: 'Amira Trabelsi, patient' },
  { email: 'patient2@vantu.tn', password: PASSWORD, who: 'Youssef Gharbi, patient who follows nobody yet' },
  { email: 'docteur@vantu.tn', password: PASSWORD, who: 'Dr Salma Ben Youssef, cardiologist in Tunis' },
  { email: 'docteur2@vantu.tn', password: PASSWORD, who: 'Dr Karim Jaziri, general practitioner who receives by queue' },
  { email: 'docteur3@vantu.tn', password: PASSWORD, who: 'Dr Hela Belhadj, dentist who has asked for no payout yet' },
  { email: 'secretaire@vantu.tn', password: PASSWORD, who: 'Hela Mansouri, secretary of Dr Ben Youssef' },
];
