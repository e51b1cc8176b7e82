/**
 * Holds laboratory reference ranges as ready-made tables, grouped under tab names such as 'serum'.
 * A small helper turns one string per row into cells, and all the splitting happens once, when the
 * module loads. The cells carry HTML for superscripts and subscripts, so whatever shows them has
 * to render HTML and not plain text.
 */
export interface LabRow {
  /** HTML fragments in column order. */
  readonly cells: readonly string[];
  /** 1 has a divider below it, 2 is a sub-heading, 3 is neither. */
  readonly level: 1 | 2 | 3;
}

/**
 * 'Calcium|8.4–10.2 mg/dL|2.1–2.6 mmol/L' becomes three cells at level 1, while 'Haemoglobin' has
 * no bar and becomes one cell at level 2. 'pH|7.35–7.45|' ends with a bar, so its third cell is an
 * empty string and the row still has three columns.
 */
export interface LabSection {
  /**
   * Column titles, in the same order as the cells of a full row.
   */
  readonly heading: readonly string[];
  /**
   * A sub-heading is tied to the rows below it by order alone, so sorting would part 'Male' and
   * 'Female' from 'Haemoglobin'.
   */
  readonly data: readonly LabRow[];
}

/** Cells are separated by "|". A row with one cell is a sub-heading. */
const section = (title: string, ...rows: string[]): LabSection => ({
  heading: [title, 'Reference range', 'SI units'],
  data: rows.map((row) => ({ cells: row.split('|'), level: row.includes('|') ? 1 : 2 })),
});

/** Common reference ranges for adults, by tab. */
export const LAB_VALUES_TABLES: Readonly<Record<string, readonly LabSection[]>> = {
  serum: [
    section(
      'Electrolytes',
      'Sodium (Na<sup>+</sup>)|136–146 mEq/L|136–146 mmol/L',
      'Potassium (K<sup>+</sup>)|3.5–5.0 mEq/L|3.5–5.0 mmol/L',
      'Chloride (Cl<sup>−</sup>)|95–105 mEq/L|95–105 mmol/L',
      'Bicarbonate (HCO<sub>3</sub><sup>−</sup>)|22–28 mEq/L|22–28 mmol/L',
      'Calcium|8.4–10.2 mg/dL|2.1–2.6 mmol/L',
    ),
    section(
      'Chemistry',
      'Glucose, fasting|70–100 mg/dL|3.9–5.6 mmol/L',
      'Urea nitrogen|7–18 mg/dL|2.5–6.4 mmol/L',
      'Creatinine|0.6–1.2 mg/dL|53–106 µmol/L',
      'Bilirubin, total|0.1–1.0 mg/dL|2–17 µmol/L',
      'Albumin|3.5–5.5 g/dL|35–55 g/L',
    ),
  ],
  hematologic: [
    section(
      'Blood count',
      'Haemoglobin',
      'Male|13.5–17.5 g/dL|135–175 g/L',
      'Female|12.0–16.0 g/dL|120–160 g/L',
      'Cells',
      'Leukocytes|4,500–11,000/mm<sup>3</sup>|4.5–11.0 × 10<sup>9</sup>/L',
      'Platelets|150,000–400,000/mm<sup>3</sup>|150–400 × 10<sup>9</sup>/L',
      'Mean corpuscular volume|80–100 µm<sup>3</sup>|80–100 fL',
    ),
  ],
  'arterial blood': [
    section(
      'Gases',
      'pH|7.35–7.45|',
      'P<sub>CO2</sub>|35–45 mm Hg|4.7–6.0 kPa',
      'P<sub>O2</sub>|75–105 mm Hg|10.0–14.0 kPa',
    ),
  ],
  'cerebrospinal fluid': [
    section(
      'Fluid',
      'Cell count|0–5/mm<sup>3</sup>|0–5 × 10<sup>6</sup>/L',
      'Glucose|40–70 mg/dL|2.2–3.9 mmol/L',
      'Protein, total|15–45 mg/dL|0.15–0.45 g/L',
    ),
  ],
};
