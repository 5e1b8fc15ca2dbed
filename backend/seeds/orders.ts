/** Name, gender, age and weight of a patient, and what whoever comes should know. */
export type Patient = [name: string, gender: 'Female' | 'Male', age: number, weight: number, notes: string];

/** What is ordered for one patient. */
export type Order = [procedure: string, ...patient: Patient];

/** Who orders by a form, who usually comes, and for whom. The requesters take turns. */
export interface Desk {
  form: string;
  requesters: string[];
  specialist: string;
  /** The place, if it is not the form's facility. */
  place?: string;
  /** What nobody has accepted yet, the newest first. */
  orders: Order[];
  accepted?: Order[];
}

/** Where most orders come from. Each patient stands here once. */
export const desks: readonly Desk[] = [
  {
    form: 'Prefilled clinic',
    requesters: ['Grace Osei', 'Edwin Clark', 'Harriet Bell'],
    specialist: 'Ruth Shaw',
    orders: [
      ['X-Ray Chest', 'Arthur Bennett', 'Male', 70, 81, ''],
      ['Ultrasound Abdomen', 'Chloe Morgan', 'Female', 29, 62, ''],
      ['Ultrasound Heart', 'Dev Patel', 'Male', 44, 79, ''],
    ],
    accepted: [
      ['X-Ray Hand', 'Florence Hayes', 'Female', 83, 54, ''],
      ['X-Ray Chest', 'George Whitfield', 'Male', 61, 90, ''],
    ],
  },
  {
    form: 'Cardiology ward',
    requesters: ['Jan Claasen', 'Anke Peters', 'Frauke Lenz'],
    specialist: 'Svenja Harms',
    orders: [
      ['Ultrasound Heart', 'Hinrich Thomsen', 'Male', 63, 87, 'Follow-up after a stent'],
      ['Ultrasound Heart', 'Birgit Carstens', 'Female', 70, 69, 'Ward 3, ask for the key'],
      ['Ultrasound Heart', 'Kemal Ozturk', 'Male', 54, 94, 'High blood pressure'],
    ],
    accepted: [
      ['Ultrasound Heart', 'Wiebke Paulsen', 'Female', 41, 63, 'Short of breath since a cold'],
      ['Ultrasound Heart', 'Gerrit Feddersen', 'Male', 77, 72, 'Has a pacemaker'],
    ],
  },
  {
    form: 'Imaging on call',
    requesters: ['Rita Song'],
    specialist: 'Hana Berg',
    orders: [
      ['MRI Knee #1: left', 'Karl Weber', 'Male', 58, 84, 'Fell on the stairs, walks with crutches'],
      ['CT Abdomen', 'Ingrid Falk', 'Female', 67, 71, 'Brings the pictures of last year'],
      ['Ultrasound Heart', 'Murat Yildiz', 'Male', 49, 92, 'Takes blood thinners'],
      ['X-Ray Chest', 'Helga Thiel', 'Female', 81, 58, 'Uses a wheelchair, the lift is behind the reception'],
      ['MRI Brain', 'Jonathan Becker', 'Male', 34, 77, 'Is afraid of narrow spaces'],
    ],
  },
  {
    form: 'Geriatrics ward',
    requesters: ['Julia Kowal', 'Brian Novak', 'Tanya Miller'],
    specialist: 'Erin Sullivan',
    orders: [
      ['X-Ray Chest', 'Dorothy Hansen', 'Female', 84, 57, 'Hard of hearing, please speak slowly'],
      ['Ultrasound Abdomen', 'Walter Jankowski', 'Male', 79, 83, 'Room 214, second floor'],
      ['X-Ray Hand', 'Ruth Goldman', 'Female', 88, 49, 'Slipped in the bathroom'],
    ],
    accepted: [
      ['Ultrasound Heart', 'Eugene Price', 'Male', 81, 76, 'Has a pacemaker'],
      ['X-Ray Chest', 'Lorraine Davis', 'Female', 77, 68, 'Her daughter comes along'],
    ],
  },
  {
    form: 'Rehabilitation ward',
    requesters: ['Hamid Rahimi', 'Elif Aydin', 'Felix Bauer'],
    specialist: 'Tobias Funk',
    orders: [
      ['Gait training', 'Rolf Albrecht', 'Male', 60, 85, 'New knee, first steps without crutches'],
      ['Back training', 'Christa Wendt', 'Female', 73, 64, 'Gym on the first floor'],
      ['Breathing exercises', 'Henrik Dahl', 'Male', 45, 81, 'After pneumonia'],
    ],
    accepted: [
      ['Gait training', 'Ursula Kranz', 'Female', 69, 71, 'Gets tired quickly'],
      ['Back training', 'Mehmet Aksoy', 'Male', 50, 93, 'Works at a desk all day'],
    ],
  },
  {
    form: 'Nursing shift',
    requesters: ['Denise Ward', 'Luis Ortega', 'Maya Rosen'],
    specialist: 'Marcus Gray',
    orders: [
      ['Catheter care', 'Marian Feldman', 'Female', 80, 60, 'Handover at the reception'],
      ['Infusion short', 'Carlos Vega', 'Male', 72, 78, 'Speaks Spanish'],
      ['Vital signs', 'Eleanor Brooks', 'Female', 86, 52, 'Every two hours'],
    ],
    accepted: [
      ['Dressing', 'Frank Moretti', 'Male', 68, 91, 'Needs help with standing up'],
      ['Injection', 'Yolanda Reyes', 'Female', 75, 67, 'Insulin before each meal'],
    ],
  },
  {
    form: 'Endocrinology ward',
    requesters: ['Rita Song'],
    specialist: 'Hana Berg',
    orders: [
      ['Ultrasound Abdomen', 'Monika Seifert', 'Female', 52, 74, 'Comes without breakfast'],
      ['X-Ray Hand', 'Joanna Nowak', 'Female', 64, 59, 'Both hands, please'],
      ['Ultrasound Abdomen', 'Peter Lang', 'Male', 57, 98, 'Diabetic, should not wait long'],
      ['X-Ray Hand', 'Theresa Kuhn', 'Female', 38, 65, 'Compare with the last pictures'],
      ['Ultrasound Abdomen', 'Bernd Scholz', 'Male', 71, 86, 'Room 12, ground floor'],
      ['Ultrasound Heart', 'Nuray Dogan', 'Female', 49, 77, 'Pulse is often too fast'],
      ['X-Ray Hand', 'Horst Riedel', 'Male', 74, 82, 'Left hand only'],
      ['Ultrasound Abdomen', 'Britta Jung', 'Female', 36, 61, 'Comes without breakfast'],
      ['Ultrasound Abdomen', 'Goran Petkovic', 'Male', 63, 95, 'Room 9, ground floor'],
      ['X-Ray Hand', 'Edith Barth', 'Female', 70, 58, 'Rings come off only with soap'],
    ],
  },
  {
    form: 'Imaging on call',
    requesters: ['Alma Abel', 'Otto Klein', 'Clara Vogel', 'Emma Frost', 'Zoe Hart'],
    specialist: 'Iris Wolf',
    place: 'Havel Imaging Center',
    orders: [
      ['CT Spine', 'Renate Busch', 'Female', 62, 68, 'Cannot lie flat for long'],
      ['MRI Knee #2: right', 'Emil Kunze', 'Male', 23, 79, 'Football injury, the knee is still swollen'],
      ['Ultrasound Abdomen', 'Aylin Kaya', 'Female', 41, 63, 'Comes without breakfast'],
      ['CT Chest', 'Manfred Ulrich', 'Male', 74, 88, 'Needs oxygen on the way'],
      ['X-Ray Hand', 'Lea Sommer', 'Female', 12, 41, 'Her mother stays with her'],
    ],
  },
  {
    form: 'Gastroenterology ward',
    requesters: ['Anjali Sen', 'Rohan Das'],
    specialist: 'Debjani Roy',
    orders: [
      ['Ultrasound Abdomen', 'Ananya Banerjee', 'Female', 42, 58, 'Comes without breakfast'],
      ['Ultrasound Abdomen', 'Bimal Ghosh', 'Male', 67, 64, 'His son comes along'],
      ['X-Ray Chest', 'Kaveri Dutta', 'Female', 55, 61, 'Before an operation'],
    ],
    accepted: [
      ['Ultrasound Abdomen', 'Subir Chatterjee', 'Male', 61, 73, 'Ward 2, bed 7'],
      ['Ultrasound Abdomen', 'Tanmay Pal', 'Male', 38, 69, 'Pain on the right side'],
    ],
  },
  {
    form: 'Old intake',
    requesters: ['Rita Song'],
    specialist: 'Ben Zimmer',
    orders: [
      ['Back training', 'Uwe Reinhardt', 'Male', 55, 95, 'Third of six appointments'],
      ['Gait training', 'Gerda Pohl', 'Female', 78, 61, 'New hip, walks with a frame'],
      ['Breathing exercises', 'Dieter Vogt', 'Male', 69, 73, 'Short of breath on stairs'],
      ['Back training', 'Sabine Koch', 'Female', 46, 66, 'Please bring the folding table'],
      ['Gait training', 'Tarek Haddad', 'Male', 60, 82, 'Speaks Arabic and some German'],
      ['CT Head', 'Annette Frank', 'Female', 39, 64, 'Headaches since a bicycle accident'],
      ['CT Spine', 'Winfried Haas', 'Male', 64, 92, 'Cannot lie flat for long'],
      ['Breathing exercises', 'Elke Sander', 'Female', 58, 71, 'After pneumonia'],
      ['CT Chest', 'Bogdan Marin', 'Male', 52, 80, 'Speaks Romanian and English'],
      ['Gait training', 'Ilse Brandner', 'Female', 83, 56, 'Walks with a frame'],
    ],
  },
  {
    form: 'Swab collection',
    requesters: ['Rita Song'],
    specialist: 'Tobias Funk',
    orders: [
      ['Swab', 'Vera Lindemann', 'Female', 54, 68, 'Before an operation'],
      ['Swab', 'Jannis Pappas', 'Male', 30, 78, 'Works in a kitchen'],
      ['Swab', 'Roswitha Keller', 'Female', 79, 62, 'Moves into a nursing home'],
      ['Swab', 'Timur Aliyev', 'Male', 43, 84, 'Sore throat'],
      ['Swab', 'Carola Wirth', 'Female', 66, 73, 'Wound on the right heel'],
      ['Swab', 'Enno Bruns', 'Male', 8, 27, 'His father stays with him'],
    ],
  },
  {
    form: 'Maternity ward',
    requesters: ['Silke Ahrens', 'Karin Arps'],
    specialist: 'Nils Albers',
    orders: [
      ['Suture removal', 'Lena Jacobs', 'Female', 31, 70, 'Prefers to be called before'],
      ['Dressing', 'Fatma Arslan', 'Female', 28, 66, 'Speaks Turkish and German'],
      ['Suture removal', 'Marieke Behrens', 'Female', 35, 72, 'Home since last week'],
    ],
    accepted: [
      ['Dressing', 'Julia Steffens', 'Female', 33, 64, 'Twins, please be quiet at the door'],
      ['Suture removal', 'Swantje Meier', 'Female', 29, 68, 'Allergic to plasters'],
    ],
  },
  {
    form: 'Surgery ward',
    requesters: ['Daniel Cho', 'Megan Hughes'],
    specialist: 'Victor Tran',
    orders: [
      ['Suture removal', 'Hector Ramirez', 'Male', 47, 88, 'Ten days after the operation'],
      ['Dressing', 'Grace Liu', 'Female', 36, 55, 'Allergic to latex'],
      ['Infusion short', 'Steven Park', 'Male', 59, 80, 'Has a port'],
    ],
    accepted: [
      ['Dressing', 'Angela Russo', 'Female', 65, 70, 'Left foot, diabetic'],
      ['Suture removal', 'Tyler Bishop', 'Male', 26, 74, 'Right forearm'],
    ],
  },
  {
    form: 'Pulmonology ward',
    requesters: ['Rita Song'],
    specialist: 'Hana Berg',
    orders: [
      ['X-Ray Chest', 'Lothar Graf', 'Male', 76, 70, 'Needs oxygen on the way'],
      ['X-Ray Chest', 'Nadja Ivanova', 'Female', 45, 62, 'Cough for six weeks'],
      ['X-Ray Chest', 'Georg Fuchs', 'Male', 66, 89, 'Two views, standing'],
      ['X-Ray Chest', 'Svetlana Maier', 'Female', 59, 75, 'Speaks Russian and German'],
      ['X-Ray Chest', 'Pia Arndt', 'Female', 31, 60, 'Asthma, no contrast agent'],
      ['Infusion short', 'Reiner Schubert', 'Male', 70, 76, 'Has a port'],
      ['X-Ray Chest', 'Amina Yusuf', 'Female', 27, 55, 'Needs a certificate for work'],
      ['Infusion short', 'Magda Krol', 'Female', 61, 66, 'Veins are hard to find'],
      ['X-Ray Chest', 'Detlef Moser', 'Male', 68, 90, 'Smoker, yearly check'],
    ],
  },
  {
    form: 'Prefilled clinic',
    requesters: ['Owen Price', 'Sunita Rao', 'Thomas Reid'],
    specialist: 'Ruth Shaw',
    orders: [['Ultrasound Abdomen', 'Imogen Carter', 'Female', 37, 64, '']],
    accepted: [
      ['X-Ray Hand', 'Kwame Boateng', 'Male', 52, 86, ''],
      ['X-Ray Hand', 'Lily Chambers', 'Female', 9, 30, ''],
    ],
  },
];

/** For all other orders, by their number. */
const patients: readonly Patient[] = [
  ['Priya Nair', 'Female', 47, 61, 'Ring twice, the bell is faint'],
  ['Jon Arden', 'Male', 63, 78, 'Use the main entrance'],
  ['Omar Said', 'Male', 39, 83, 'Parking is behind the building'],
  ['Ewa Nowak', 'Female', 56, 67, 'Speaks Polish and German'],
  ['Lucy Hale', 'Female', 24, 57, 'Please call ten minutes before'],
  ['Marta Lenz', 'Female', 72, 65, 'Has a pacemaker'],
  ['Oskar Brinkmann', 'Male', 68, 90, 'Takes blood thinners'],
  ['Hilde Ebert', 'Female', 85, 53, 'Hard of hearing'],
  ['Samira Aziz', 'Female', 33, 62, 'Allergic to contrast agents'],
  ['Volker Pfeiffer', 'Male', 51, 88, 'Use the main entrance'],
  ['Lucie Martin', 'Female', 44, 70, 'Cannot lift her left arm'],
  ['Anton Kraft', 'Male', 77, 74, 'Second floor, there is a lift'],
];

export function patientOf(number: number): Patient {
  return patients[number % patients.length]!;
}

const names = [
  ...patients,
  ...desks.flatMap(({ orders, accepted = [] }) => [...orders, ...accepted].map(([, ...patient]): Patient => patient)),
].map(([name]) => name);

/**
 * A patient's own number, by which all orders for somebody have the same home, telephone and papers. Whoever signs in has
 * one below 100.
 */
export function numberOf([name]: Patient): number {
  // Not from 100: telephones end in the last two digits, and the first patients would have that of the reception or of
  // their requester.
  return 120 + names.indexOf(name);
}
