import type { Both } from '../world/entities.ts';
import type { Dice } from './random.ts';
import { both } from './specialities.ts';

const men = [
  'Mohamed|محمد',
  'Ahmed|أحمد',
  'Karim|كريم',
  'Sami|سامي',
  'Anis|أنيس',
  'Walid|وليد',
  'Nizar|نزار',
  'Hichem|هشام',
  'Fethi|فتحي',
  'Mehdi|مهدي',
  'Riadh|رياض',
  'Slim|سليم',
  'Tarek|طارق',
  'Youssef|يوسف',
  'Bilel|بلال',
  'Mourad|مراد',
  'Khaled|خالد',
  'Zied|زياد',
  'Adel|عادل',
  'Habib|الحبيب',
];
const women = [
  'Salma|سلمى',
  'Amira|أميرة',
  'Leïla|ليلى',
  'Olfa|ألفة',
  'Rim|ريم',
  'Sonia|سنية',
  'Nadia|نادية',
  'Ines|إيناس',
  'Hela|هالة',
  'Mouna|منى',
  'Syrine|سيرين',
  'Yosra|يسرى',
  'Faten|فاتن',
  'Wafa|وفاء',
  'Emna|آمنة',
  'Dorra|درة',
  'Meriem|مريم',
  'Asma|أسماء',
  'Houda|هدى',
  'Khadija|خديجة',
];
const families = [
  'Trabelsi|الطرابلسي',
  'Gharbi|الغربي',
  'Ben Youssef|بن يوسف',
  'Jaziri|الجزيري',
  'Mansouri|المنصوري',
  'Bouazizi|البوعزيزي',
  'Hammami|الهمامي',
  'Chaabane|شعبان',
  'Ayari|العياري',
  'Mejri|الماجري',
  'Khelifi|الخليفي',
  'Sassi|الساسي',
  'Zouari|الزواري',
  'Ben Salah|بن صالح',
  'Karray|القرّاي',
  'Fourati|الفراتي',
  'Masmoudi|المصمودي',
  'Ben Amor|بن عمر',
  'Guesmi|القاسمي',
  'Belhadj|بالحاج',
  'Dridi|الدريدي',
  'Rezgui|الرزقي',
  'Haddad|الحداد',
  'Triki|التريكي',
  'Mahjoub|المحجوب',
  'Ben Abdallah|بن عبد الله',
  'Ouni|العوني',
  'Nasri|الناصري',
  'Jebali|الجبالي',
  'Cherif|الشريف',
  'Slama|سلامة',
  'Kammoun|كمون',
  'Ferchichi|الفرشيشي',
  'Baccouche|البكوش',
];

export interface Person {
  gender: 'H' | 'F';
  first: Both;
  last: Both;
}

export function person(dice: Dice): Person {
  const gender = dice.chance(0.5) ? 'F' : 'H';
  return { gender, first: both(dice.pick(gender === 'F' ? women : men)), last: both(dice.pick(families)) };
}

/** A Tunisian mobile number. */
export const mobileNumber = (dice: Dice): string => `${dice.pick(['2', '5', '9'])}${dice.digits(7)}`;
